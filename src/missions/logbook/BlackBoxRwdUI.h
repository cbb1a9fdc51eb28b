// The row of rewards of a mission or a mail.
#pragma once

#include "popups/celebrations/SubUIRwdItem.h"

struct LUTBlackBox;
struct Mail;

class BlackBoxRwdUI : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<SubUIRwdItem>> arrSubUIRwdItem;  // Five: four resources and an item.

    void SetBlackBoxRwdUI(const LUTBlackBox& lut);
    void SetMailBoxRwdUI(const Mail& mail);
    void SetDefault(int64_t food, int64_t iron, int64_t core, int64_t uranium, int itemid, int itemnum);
    FIELDS(arrSubUIRwdItem)
};
