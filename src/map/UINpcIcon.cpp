#include "map/UINpcIcon.h"

template struct Registered<UINpcIcon>;

void UINpcIcon::SetLevel(int level) {
    for (int i = 0; i < imgCargo.Count(); ++i) imgCargo[i]->colour.a = i < CargoCount(level) ? 1 : 0;
}
