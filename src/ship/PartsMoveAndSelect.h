// The touch control of the home screen, which also picks up parts.
#pragma once

#include "ship/TouchCameraControll.h"

class PartsMoveAndSelect : public TouchCameraControll {};
