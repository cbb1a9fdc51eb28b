/*
 * Registers UIEquipPanel, whose methods are all written in its header.
 */
#include "partsui/UIEquipPanel.h"

template struct Registered<UIEquipPanel>;
