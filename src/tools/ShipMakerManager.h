// The editor in which developers lay out the ships of others.
#pragma once

#include "core/MonoSingleton.h"

class PartsController;
enum class EPartsBatchState;

class ShipMakerManager : public MonoSingleton<ShipMakerManager> {
public:
    inline static bool bRunning = false;  // parts neither play clips nor change their tint meanwhile
    int gridWidth = 200, gridHeight = 200;

    void SelectParts(Ref<PartsController>, bool /*isUp*/) {}
    void SetPartsOnBatchedGrid(Ref<PartsController>) {}
    void DelPartsGridOnBatched(Ref<PartsController>) {}
    EPartsBatchState CheckPartsOnBatchedGrid(Ref<PartsController>) { return {}; }
    void HidePartsRedGrid() {}
};
