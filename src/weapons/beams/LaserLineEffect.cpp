#include "weapons/beams/LaserLineEffect.h"

template struct Registered<LaserLineEffect>;

void LaserLineEffect::OnCreate() {}
void LaserLineEffect::EndLaser() {}
