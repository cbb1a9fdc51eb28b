// What stands around a part while it is worked on is made from the part table:
// Prefabs/ConstructTools/ConstructTools_507.
#include "engine/templates/Templates.h"
#include "resources/TemplateText.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr const char* kToolHolderFolder = "Prefabs/ConstructTools/ConstructTools_";
constexpr const char* kToolLayer = "EFFECT";
constexpr int kPlanOrder = -4, kToolOrder = -3;  // below the robots, and all of them below the construction ship
constexpr float kPlanLineWidth = 0.03f;
constexpr int kLeastSideForLamp = 4;  // cells

// Light that shows the cells of the part.
Element PlanOfPart(Vec2 size, Vec2 middle) {
    const auto picture = [](const char* sprite, Vec2 at, Vec2 extent) {
        Element element("SpriteRenderer");
        element.Set("sprite", sprite).Set("layer", kToolLayer).Set("order", Join(kPlanOrder));
        return element.Set("at", Join(at.x, ' ', at.y)).Set("size", Join(extent.x, ' ', extent.y));
    };
    Element plan = picture("part-plan", middle, size).Set("name", "objPlan");
    for (float x = 1; x < size.x; ++x)
        plan.Add(picture("white", {x - size.x / 2, 0}, {kPlanLineWidth, size.y}).Set("colour", "#50A0A4"));
    for (float y = 1; y < size.y; ++y)
        plan.Add(picture("white", {0, y - size.y / 2}, {size.x, kPlanLineWidth}).Set("colour", "#50A0A4"));
    return plan;
}

// Unturned it points down.
Element ToolAt(const char* sprite, Vec2 at, int degrees) {
    Element tool("ConstructToolObject", {"SpriteRenderer"});
    tool.Set("name", "Tool").Set("sprite", sprite).Set("layer", kToolLayer).Set("order", Join(kToolOrder));
    tool.Set("v2PortalFrontAdd", "-4 0.5").Set("v2PortalBackAdd", "2.4 0");
    return tool.Set("at", Join(at.x, ' ', at.y)).Set("turn", Join(degrees));
}

// A clamp holds each corner, and a long side has a lamp.
std::string MakeToolHolder(const std::string& path) {
    const PartFamily* family = FindPartFamily(std::atoi(path.c_str() + std::string_view(kToolHolderFolder).size()));
    if (!family) return "";
    const Vec2 size(family->width, family->height), half = size / 2.0f, middle = half - glm::floor(half);
    Element holder("ConstructToolParent");
    holder.Set("name", "ConstructTools").Add(PlanOfPart(size, middle));
    const std::pair<Vec2, int> corners[] = {{{-1, 1}, 45}, {{1, -1}, 225}, {{1, 1}, -45}, {{-1, -1}, 135}};
    for (const auto& [side, degrees] : corners) holder.Add(ToolAt("tool-clamp", middle + side * half, degrees));
    if (family->width >= kLeastSideForLamp) holder.Add(ToolAt("tool-lamp", middle - Vec2(0, half.y), 180));
    if (family->height >= kLeastSideForLamp) holder.Add(ToolAt("tool-lamp", middle - Vec2(half.x, 0), 90));
    return holder.Text();
}

const bool toolHoldersAnnounced = (Templates::Generate(kToolHolderFolder, MakeToolHolder), true);

}  // namespace
