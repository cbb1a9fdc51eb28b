// The numbers by which the server says why it refuses, the `ecode_detail` of a reply. EcodeManager has the words.
#pragma once

namespace refusals {

// Of one that is Unknown the game tells only what failed.
// clang-format off
enum Why : int {
    Unknown = 0, NoUser = 1, NameTaken = 3, TopLevel = 12, NoResources = 13, LowCentre = 14, WrongState = 15,
    TooManyParts = 16, NotBuilding = 18, NotRepairing = 19, NoLab = 20, RobotsBusy = 21, Unbroken = 22,
    Repairing = 25, NoFactory = 26, HoldFull = 29, SameSector = 30, TopShip = 32, NameEmpty = 33, Shielded = 35,
    ColonyShielded = 36, NotMyColony = 37, NotSellable = 39, StoresFull = 40, NothingMade = 41, MailTaken = 44,
    NoItem = 45, FewItems = 46, Commented = 47, NoCraft = 48, Rewarded = 49, NoReward = 50, NoUranium = 54,
    Charged = 62, TooManyColonies = 66, Account = 70, SlotsFull = 78, NoEquipment = 84, NoEvent = 105,
    GuildNameTaken = 371, InGuild = 381, TooLowForGuild = 382, NoGuild = 383, GuildFull = 384, NotAllowed = 385,
    RaidOver = 390, ComradeFights = 391, BossGone = 392, NoTicket = 393, SessionOver = 1001, Unexpected = 99999
};
// clang-format on

}  // namespace refusals

using refusals::Why;
