// The ships that the player sees: her own, built from the server's parts, the enemy of a battle, and legend ships.
#pragma once

#include "core/MonoSingleton.h"
#include "core/Records.h"

class ShipData;
class UITouchPop;
struct FormationInfoNew;
struct GeneralLUTParts;

class PartsManager : public MonoSingleton<PartsManager> {
public:
    Shared<ShipData> myShip, enemyShip;
    List<Shared<Parts>> listReqPartsMyShip;  // as the server sent them last
    List<Shared<FormationInfoNew>> listFormatonInfoNew;
    List<Ref<UITouchPop>> listTouchPop;      // the bubbles over all parts

    void SetReqPartsMyShip(const List<Shared<Parts>>& parts);
    // The player's parts go back to their saved places.
    void ReSetReqPartsMyShip();
    // An empty ship takes the place of the player's.
    void ReSetMyShip();
    void OnDestroyEnemyShip();
    void SetLegendShip(Shared<ShipData> ship, int colour);
    void DestroyLegnedShip();
    int my_id_painting = 0;
    void SetGuildEnemyInfo(int id_guild, int guild_emblem, int emblem_color, const std::string& guild_name);

    // The command centre's row; none before the ship was built.
    Shared<GeneralLUTParts> GetMyCCParts();

    // Interceptors in production, the running ones first, and those in the hangar.
    Shared<StrgItct> strgItct;
    List<Shared<PdItct>>& GetListPdItct();
    void SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued);
    void SetStrgItct(Shared<StrgItct> stored);

    void SetForamtionInfo(const List<Shared<FormationInfoNew>>& formations);
    void FormationEquipChange(int id_parts, int id_item, int equip_order);

private:
    List<Shared<PdItct>> listPdItct;
};
