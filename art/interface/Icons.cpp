// Glyphs of the icon font. Each comes as icon-NAME (white, with a shadow), as ink-NAME for bright keys, and as
// flat-NAME, plain white, to be tinted.
#include "Recipes.h"

namespace {

struct Glyph {
    const char* name;
    const char* inFont;
};

// clang-format off
constexpr Glyph kGlyphs[] = {
    // Sign-in providers and social networks
    {"apple", "apple"}, {"discord", "discord"}, {"facebook", "facebook"}, {"gamepad", "gamepad-variant"}, {"google", "google"},
    {"instagram", "instagram"}, {"twitter", "twitter"},
    {"account", "account"}, {"alert", "alert"}, {"alliance", "forum"}, {"anchor", "anchor"}, {"archive", "archive"},
    {"armour", "security"}, {"attack", "sword"}, {"back", "arrow-left-bold"}, {"bag", "briefcase"}, {"battery", "battery"},
    {"bell", "bell"}, {"bone", "bone"}, {"book", "book-open-variant"}, {"box", "package-variant-closed"}, {"brain", "lightbulb"},
    {"bug", "bug"}, {"calendar", "calendar"}, {"call", "phone"}, {"camera", "camera"}, {"cancel", "block-helper"}, {"cart", "cart"}, {"chart", "chart-bar"},
    {"chat", "message-text"}, {"check", "check"}, {"clock", "clock"}, {"close", "close"}, {"cloud", "cloud-download"},
    {"compass", "compass"}, {"copy", "content-copy"}, {"credits", "credit-card"}, {"crew", "account-multiple"}, {"cross", "hospital"},
    {"crown", "crown"}, {"cup", "cup"}, {"damage", "fire"}, {"delete", "delete"}, {"dice", "dice-5"}, {"door", "exit-to-app"},
    {"down", "chevron-down"}, {"drink", "glass-tulip"}, {"edit", "pencil"}, {"engine", "engine"}, {"eye", "eye"}, {"eye-off", "eye-off"},
    {"factory", "factory"}, {"fast", "fast-forward"}, {"filter", "filter"}, {"flag", "flag-variant"}, {"flip", "swap-horizontal"},
    {"food", "food-apple"}, {"forward", "chevron-double-right"}, {"full", "fullscreen"}, {"full-off", "fullscreen-exit"},
    {"gear", "settings"}, {"gift", "gift"}, {"globe", "earth"}, {"grid", "grid"}, {"heart", "heart"}, {"help", "help-circle"},
    {"history", "history"}, {"home", "home"}, {"hull", "hexagon-outline"}, {"info", "information"}, {"key", "key-variant"},
    {"language", "translate"}, {"layers", "layers"}, {"left", "chevron-left"}, {"link", "link-variant"}, {"list", "format-list-bulleted"},
    {"lock", "lock"}, {"login", "login"}, {"magnet", "magnet"}, {"mail", "email"}, {"mail-open", "email-open"}, {"map", "map"},
    {"marker", "map-marker"}, {"medal", "trophy-award"}, {"megaphone", "bullhorn"}, {"memory", "memory"}, {"menu", "menu"},
    {"minus", "minus"}, {"more", "dots-horizontal"}, {"move", "cursor-move"}, {"music", "music-note"}, {"news", "newspaper"},
    {"note", "note-text"}, {"orders", "clipboard-check"}, {"pause", "pause"}, {"paw", "paw"}, {"phone", "cellphone"}, {"pin", "pin"},
    {"play", "play"}, {"plus", "plus"}, {"power", "flash"}, {"radar", "radar"}, {"radiation", "radioactive"}, {"range", "bullseye"},
    {"refresh", "refresh"}, {"right", "chevron-right"}, {"robot", "quadcopter"}, {"rocket", "rocket"}, {"rotate", "rotate-right"},
    {"sale", "sale"}, {"save", "content-save"}, {"search", "magnify"}, {"send", "send"}, {"share", "share-variant"}, {"shield", "shield"},
    {"shop", "store"}, {"enemy", "emoticon-devil"}, {"sort", "sort"}, {"sound", "volume-high"}, {"sound-off", "volume-off"}, {"speed", "speedometer"},
    {"star", "star"}, {"stop", "stop"}, {"sword", "sword"}, {"tag", "tag"}, {"target", "crosshairs"}, {"telescope", "binoculars"},
    {"ticket", "ticket"}, {"timer", "timer"}, {"trade", "swap-horizontal"}, {"trophy", "trophy"}, {"truck", "truck"},
    {"undo", "undo"}, {"unlock", "lock-open"}, {"up", "chevron-up"}, {"upgrade", "chevron-double-up"}, {"video", "video"},
    {"wait", "timer-sand"}, {"warp", "blur-radial"}, {"world", "web"}, {"wrench", "wrench"}, {"zoom-in", "magnify-plus"},
    {"zoom-out", "magnify-minus"},
};
// clang-format on

constexpr double kField = 40;

std::vector<Picture> Icons() {
    std::vector<Picture> icons;
    const auto add = [&](const std::string& name, const char* glyph, const Paint& fill, double shade) {
        icons.push_back(
            Picture(name, kField, kField, [=](Pen& p) { p.Icon(glyph, kField / 2, kField / 2, kField, fill, shade); }));
    };
    for (const Glyph& glyph : kGlyphs) {
        const std::string name = glyph.name;
        add("icon-" + name, glyph.inFont, {}, .65);
        add("ink-" + name, glyph.inFont, kInk, 0);
        add("flat-" + name, glyph.inFont, "#ffffff", 0);
    }
    return icons;
}

const Pictures icons(Icons());

}  // namespace
