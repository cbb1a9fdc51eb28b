#include "ship/TouchCameraControll.h"

void TouchCameraControll::SetMinMaxOrtherSize() {}
