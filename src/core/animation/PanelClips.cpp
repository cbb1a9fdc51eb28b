// The clips by which panels come and go on the game screen. Each hides and shows some of the objects below "UIPanel"; a
// player with `clips="Panels"` finds them by the names of EUiAnimation.
#include "core/animation/EUiAnimation.h"
#include "engine/basics/Format.h"
#include "engine/templates/Clips.h"

namespace {

constexpr const char *kHideSeconds = "0.2", *kShowSeconds = "0.25";

struct PanelClip {
    EUiAnimation clip;
    std::string_view hides, shows;  // objects below "UIPanel", or below the canvas after a "/"
    std::string_view calls = {};    // an operation of the animation queue, as soon as the panel is shown
};
using enum EUiAnimation;

// Title and resource bar leave with what lies underneath and come back with the next panel that uses them. A panel that
// has none needs no mention of them: the game controller switches them off.
constexpr std::string_view kHome = "Main MainSideBtn ResouceInfo", kBars = "Title ResouceInfo";
constexpr std::string_view kBlackMarket = "BlackMarket Title ResouceInfo",
                           kConstruction = "Construction Title ResouceInfo", kCollector = "Collector Title ResouceInfo",
                           kInterceptor = "Interceptor Title ResouceInfo",
                           kSector = "Sector MainSideBtn Title ResouceInfo", kInventory = "Inventory Title ResouceInfo",
                           kColony = "MyColony ResouceInfo", kCredits = "/CreditsPanel /CreditsPanel/credits";

// The Collector and a draw of blueprints take away the side buttons of the map, over which the market too can lie.
constexpr PanelClip kClips[] = {
    {main_hide, kHome, ""},
    {main_show, "", kHome},
    {main_hide_sector, kHome, ""},
    {main_show_sector, "", kHome},
    {main_show_bppick, "", kBars},
    {mainside_hide, "MainSideBtn", ""},
    {mainside_show, "", "MainSideBtn"},
    {titleandres_hide, kBars, ""},
    {titleandres_show, "", kBars},
    {blackmarket_hide, kBlackMarket, ""},
    {blackmarket_hide_mainside, kBlackMarket, "MainSideBtn"},
    {blackmarket_show_bg, "", kBlackMarket},
    {blackmarket_show_depth, "", kBlackMarket},
    {blackmarket_show_pop, "", kBlackMarket},
    {construction_hide, kConstruction, ""},
    {construction_hide_mainside, kConstruction, ""},
    {construction_hide_mainside_show_title, "Construction ResouceInfo", "Title"},
    {construction_show_bg, "", kConstruction},
    {construction_show_construction, "", kConstruction},
    {construction_show_depth, "", kConstruction},
    {construction_show_painting, "", kConstruction},
    {construction_show_repair, "", kConstruction},
    {collector_hide, kCollector, ""},
    {collector_hide_mainside, kCollector, "MainSideBtn"},
    {collector_show_bg, "", kCollector},
    {collector_show_construction, "", kCollector},
    {interceptor_hide, kInterceptor, ""},
    {interceptor_show_bg, "", kInterceptor},
    {interceptor_show_pop, "", kInterceptor},
    {cargo_hide, "Cargo", ""},
    {cargo_show, "", "Cargo"},
    {cargo_hide_cargo, "Cargo", ""},
    {cargo_show_cargo, "", "Cargo"},
    {equip_hide, "Equip", ""},
    {equip_show, "", "Equip"},
    {collection_hide, "Collection", ""},
    {collection_show, "", "Collection"},
    {partsinfo_hide, "PartsDetail", ""},
    {partsinfo_show, "", "PartsDetail"},
    {upgrade_hide, "Upgrade", ""},
    {upgrade_show, "", "Upgrade"},
    {upgradespt_hide, "UpgradeSpt", ""},
    {upgradespt_show, "", "UpgradeSpt"},
    {sector_hide, kSector, ""},
    {sector_show, "", kSector},
    {sector_show_guild, "", kSector},
    {sector_show_short, "", kSector},
    {sector_hide_colonymanage, kSector, ""},
    {sector_show_colonymanage, "", kSector},
    {sector_hide_cargo, kSector, "Cargo"},
    {sector_show_cargo, "Cargo", kSector},
    {wormhole_hide, "Wormhole Title", ""},
    {wormhole_hide_raid, "Wormhole Title", ""},
    {wormhole_show, "Cargo", "Wormhole Title"},
    {wormhole_show_sector, "", "Wormhole Title"},
    {universe_hide, "Universe", ""},
    {universe_show, "", "Universe", "OpenUniverseCallBack"},
    {logbook_hide, "LogBook", ""},
    {logbook_hide_mainside, "LogBook", ""},
    {logbook_show_mainside, "", "LogBook"},
    {logbook_show, "", "LogBook"},
    {legendship_hide, "Main Title", ""},
    {legendship_show, "", "Main Title"},
    {sellpop_hide, "SellPop", ""},
    {sellpop_show, "", "SellPop"},
    {kiv_hide, "KIV", ""},
    {kiv_show, "", "KIV"},
    {attend_hide, "KIV", ""},
    {attend_show, "", "KIV"},
    {mycolony_hide, kColony, ""},
    {mycolony_show, "", kColony},
    {option_hide, "Option", ""},
    {option_show, "", "Option"},
    {credits_hide, kCredits, ""},
    {credits_show, "", kCredits},
    {inventory_hide, kInventory, ""},
    {inventory_show, "", kInventory},
    {ranking_hide, "Rangking", ""},
    {ranking_show, "", "Rangking"},
    {guild_hide, "Guild", ""},
    {guild_hide_raid, "Guild", ""},
    {guild_hide_sector, "Guild", ""},
    {guild_hide_mainside, "Guild", ""},
    {guild_show, "", "Guild"},
};

std::string PathOf(std::string_view name) {
    return name.starts_with('/') ? std::string(name.substr(1)) : Concat("UIPanel/", name);
}

std::string Track(const std::string& target, const char* property, const char* ease, const std::string& keys) {
    return Concat("<Track target=\"", target, "\" property=\"", property, "\" ease=\"", ease, "\">", keys, "</Track>");
}

std::string Hide(std::string_view name) {
    const std::string target = PathOf(name);
    return Track(target, "alpha", "in", Concat("0 now, ", kHideSeconds, " 0")) +
           Track(target, "blocksTouches", "step", "0 false");
}

// The title gets its text when the panel has opened, so it must not be seen before.
std::string ShowTitle(const std::string& target) {
    return Track(target, "alpha", "step", Concat("0 now, ", kShowSeconds, " 1"));
}

// Behind a draw it was only out of sight.
std::string ShowTitleAgain(const std::string& target) {
    return Track(target, "active", "step", "0 true") +
           Track(target, "alpha", "out", Concat("0 0, ", kShowSeconds, " 1"));
}

// Over a panel the stocks lie in its title strip.
std::string Show(std::string_view name, const PanelClip& clip) {
    const std::string target = PathOf(name);
    const bool panel = clip.shows != kHome;
    std::string touches = Track(target, "blocksTouches", "step", "0 true");
    if (name == "ResouceInfo") touches += Track(target, "docked", "step", panel ? "0 true" : "0 false");
    if (name == "Title") return (clip.clip == main_show_bppick ? ShowTitleAgain(target) : ShowTitle(target)) + touches;
    const bool stays = name == "ResouceInfo" || name == "Main" || name == "MainSideBtn";
    if (!stays) touches += Track(target, "scale", "out", Concat("0 0.96, ", kShowSeconds, " 1"));
    return Track(target, "active", "step", "0 true") + touches +
           Track(target, "alpha", "out", Concat(stays ? "0 now, " : "0 0, ", kShowSeconds, " 1"));
}

template <class Each>
std::string ForEach(std::string_view names, Each each) {
    std::string all;
    while (!names.empty()) {
        const size_t end = std::min(names.find(' '), names.size());
        all += each(names.substr(0, end));
        names.remove_prefix(std::min(end + 1, names.size()));
    }
    return all;
}

std::string PanelClips(const std::string&) {
    std::string xml = "<Clips>";
    for (const PanelClip& clip : kClips) {
        xml += Concat("<Clip name=\"", NameOf(clip.clip), "\">", ForEach(clip.hides, Hide),
                      ForEach(clip.shows, [&](std::string_view name) { return Show(name, clip); }));
        if (!clip.calls.empty()) xml += Concat("<Event time=\"0.02\" call=\"", clip.calls, "\"/>");
        xml += "</Clip>";
    }
    return xml + "</Clips>";
}

const bool registered = (ClipFiles::Generate("Panels", PanelClips), true);

}  // namespace
