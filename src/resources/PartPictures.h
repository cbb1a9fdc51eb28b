// Which of its pictures a part shows.
#pragma once

#include "engine/objects/Object.h"

// Everything below a part that has a picture in the enemy's colours shows that one: on ships and in flat pictures.
void ShowEnemyPictures(const Object& part);
