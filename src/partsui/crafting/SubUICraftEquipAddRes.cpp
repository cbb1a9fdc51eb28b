/*
 * Holds an amount as seven digits, each with its own plus and minus control. ResetPop splits the
 * starting amount into digits; each change of a digit runs SetTotalNum, which adds them up again
 * and decides which controls and whether OK can be used.
 */
#include "partsui/crafting/SubUICraftEquipAddRes.h"

#include <numeric>

#include "core/Utills.h"
#include "core/widgets/SubUIPlusAndMinusBtn.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Trade.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<SubUICraftEquipAddRes>;

static constexpr std::array kDigitWorth = {1'000'000, 100'000, 10'000, 1'000, 100, 10, 1};

void SubUICraftEquipAddRes::ResetPop(bool food, std::function<void(int)> callBackOk, BasePopupDel callBackExit,
                                     int value) {
    Show();
    bFood = food;
    exitCallback = std::move(callBackExit);
    Utills::AddButtonEvent(btnOk, [this, ok = std::move(callBackOk)] {
        if (ok) ok(totalNum);
    });
    Utills::AddButtonEvent(btnExit, [this] { OnClickBG(); });
    imgIcon->sprite = ResManager::instance()->GetResIcon(food ? EResType::food : EResType::iron, true);
    txtTitle->text = Localized(food ? "STRKEY#CRAFTEQUIPADDRESFOOD" : "STRKEY#CRAFTEQUIPADDRESIRON");

    for (size_t i = 0; i < arrNum.size(); ++i) {
        // Cuts out one digit: 1,250 gives 1250 / 100 % 10 = 2 for the hundreds and 1250 / 10 % 10
        // = 5 for the tens.
        arrNum[i] = (value == 0 ? Trade::kLeastForEquipment : value) / kDigitWorth[i] % 10;
        arrSubUIpm[i]->ResetBtn(0, 9, arrNum[i], [this, i](int digit) {
            arrNum[i] = digit;
            SetTotalNum();
        });
    }
    SetTotalNum();
}

void SubUICraftEquipAddRes::SetTotalNum() {
    totalNum = std::inner_product(arrNum.begin(), arrNum.end(), kDigitWorth.begin(), 0);
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    const int64_t stock = bFood ? player.food_num : player.iron_num;
    txtStock->text = Format(Localized("STRKEY#CRAFTEQUIP#STOCK"), Utills::GetComma1000(stock));
    // A digit may rise only if the stock covers its worth on top of the total: with 950 chosen of
    // 1,000, a ten more fits (960) but a hundred does not (1,050).
    for (size_t i = 0; i < arrNum.size(); ++i) arrSubUIpm[i]->ChangeBtnEnable(stock >= totalNum + kDigitWorth[i], true);
    btnOk->interactable = totalNum >= Trade::kLeastForEquipment;
}
