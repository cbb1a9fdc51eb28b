// Which of its pictures a part shows.
#pragma once

#include "engine/objects/Object.h"

class Sprite;

// The enemy's twin of a part's picture, called the same with "-foe". Without one, the same picture.
const Sprite* FoePicture(const Sprite* picture);
// The enemy's twin of a particle effect "X": the file "XFoe" where there is one, else X with its teal pictures in red.
const std::string& FoeParticles(const std::string& effect);
// The enemy's twin of a shot's picture: red for teal light and for tracers, else "-foe". Without one, the same picture.
const Sprite* FoeShotPicture(const Sprite* picture);

// Everything below a part that has a picture in the enemy's colours shows that one: on ships and in flat pictures.
void ShowEnemyPictures(const Object& part);
