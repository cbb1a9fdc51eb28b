/*
 * Turns the object trees into one draw list for each frame. CollectAll walks the trees once and
 * splits them: sprites, lines and particles become shapes with a sorting key, while a canvas ends
 * the walk and is listed for itself. Each camera then goes through the same sorted shapes and
 * picks those of its layers and depth. Canvases follow on top, drawn by Widgets in tree order
 * without sorting. What was collected stays in scene, which holds plain pointers into the trees,
 * so objects must not be removed between collecting and drawing.
 */
#include "engine/drawing/Scene.h"

#include <bit>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawState.h"
#include "engine/drawing/ParticleState.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/World.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

namespace {
// Objects are hidden by moving them far away from the camera.
constexpr float kFarthestDepth = 5000;

// Mask, Look and Light act on what comes after them in the world; Group and WidgetMask are their
// like on canvases and are ignored by the world's walk.
enum class Role : uint8_t { None, Sprite, Line, Particles, Mask, Look, Light, Canvas, Graphic, Group, WidgetMask };

Role FindRole(const Component& component) {
    // The null pointers only carry the type to test for. The first match in the list below wins.
    const auto is = [&]<class T>(const T*) { return dynamic_cast<const T*>(&component) != nullptr; };
    if (is(static_cast<Graphic*>(nullptr))) return Role::Graphic;
    if (is(static_cast<SpriteRenderer*>(nullptr))) return Role::Sprite;
    if (is(static_cast<ParticleSystem*>(nullptr))) return Role::Particles;
    if (is(static_cast<LineRenderer*>(nullptr))) return Role::Line;
    if (is(static_cast<SpriteMask*>(nullptr))) return Role::Mask;
    if (is(static_cast<SpriteGroup*>(nullptr))) return Role::Look;
    if (is(static_cast<SpriteLight*>(nullptr))) return Role::Light;
    if (is(static_cast<Canvas*>(nullptr))) return Role::Canvas;
    if (is(static_cast<CanvasGroup*>(nullptr))) return Role::Group;
    if (is(static_cast<Mask*>(nullptr))) return Role::WidgetMask;
    return Role::None;
}

// What a component is to the drawing depends on its class alone.
Role RoleOf(const Component& component) {
    static std::unordered_map<const ComponentKind*, Role> roles;
    // A new entry starts as None and is then filled, so the row of dynamic casts runs once for a
    // class and not for each component in each frame.
    const auto [entry, isNew] = roles.try_emplace(&component.Kind());
    if (isNew) entry->second = FindRole(component);
    return entry->second;
}

// What the objects above make of everything below them.
struct Surroundings {
    // Index into scene.masks of the innermost mask, -1 for none.
    int mask = -1;
    const SpriteGroup* group = nullptr;
    const SpriteLight* light = nullptr;
};

struct Shape {
    Role role = Role::None;
    const Component* component = nullptr;
    int part = 0;  // of a particle effect
    Surroundings around;
    // Kept besides the sorting key, so that each camera can test it against its own layers.
    uint64_t layer = 0;
    Mat4 matrix;
};

struct WorldMask {
    const Sprite* sprite = nullptr;
    Mat4 matrix;
    // Index of the mask around this one, or -1; following it leads from the innermost mask
    // outwards.
    int outer = -1;
};

// Emptied and filled by CollectAll. The number in each entry of order is an index into shapes, so
// sorting doesn't move the shapes with their matrices.
struct {
    std::vector<Shape> shapes;
    std::vector<std::pair<uint64_t, uint32_t>> order;  // by layer, order and depth; then as in the tree
    std::vector<WorldMask> masks;
    std::vector<const Canvas*> canvases;
} scene;

uint64_t DrawingOrder(uint64_t layer, int order, float z) {
    // Adding zero turns -0 into +0, so that both get the same key.
    const uint32_t bits = std::bit_cast<uint32_t>(z + 0.0f);
    // Makes the bits of a float sort like its value: negative numbers are inverted, the others
    // lifted above them. The key holds the inverse, so larger z comes first and lies behind: z = 1
    // gives 0x407fffff, z = 0 gives 0x7fffffff.
    const uint32_t ascending = bits >> 31 ? ~bits : bits | 0x80000000u;
    // The layer outweighs the order, and the order outweighs the depth. The order is moved to
    // 0..65535, so -1 becomes 32767 and sorts before 0, which becomes 32768.
    return layer << 48 | static_cast<uint64_t>(std::clamp(order, -32768, 32767) + 32768) << 32 |
           static_cast<uint32_t>(~ascending);
}

void Add(Shape shape, const std::string& layer, int order) {
    shape.layer = static_cast<uint64_t>(Layers::Order(layer));
    // The index is taken before the shape is added. As second part of the pair it also settles
    // equal keys, so the earlier object in the tree is drawn first.
    scene.order.emplace_back(DrawingOrder(shape.layer, order, shape.matrix[3].z), scene.shapes.size());
    scene.shapes.push_back(shape);
}

void AddParticles(const ParticleSystem& system, Shape shape) {
    const auto& emitters = ParticleDrawing::Emitters(system);
    // One shape for each emitter, since each may have a layer and order of its own and something
    // else may have to be drawn between them.
    for (; shape.part < static_cast<int>(emitters.size()); ++shape.part) {
        const std::string& own = emitters[shape.part].layer;
        Add(shape, system.layer.empty() ? own : system.layer, system.order + emitters[shape.part].order);
    }
}

// True when what lies below is not the world's.
bool CollectOwn(const Object& object, const Mat4& matrix, Surroundings& around) {
    // Components take effect in their order: a mask, group or light changes the surroundings for
    // those after it on this object and for everything below, not for those before it.
    for (const auto& component : object.RawComponents()) {
        const Role role = RoleOf(*component);
        if (!component->Enabled()) {
            // The walk ends here too, or the widgets of a canvas that is switched off would appear
            // in the world.
            if (role == Role::Canvas) return true;  // nothing of it is seen
            continue;
        }
        const Shape shape{role, component.get(), 0, around, 0, matrix};
        if (role == Role::Sprite) {
            const auto& renderer = static_cast<const SpriteRenderer&>(*component);
            if (renderer.sprite && renderer.colour.a > 0) Add(shape, renderer.layer, renderer.order);
        } else if (role == Role::Line) {
            const auto& line = static_cast<const LineRenderer&>(*component);
            Add(shape, line.layer, line.order);
        } else if (role == Role::Particles) {
            AddParticles(static_cast<const ParticleSystem&>(*component), shape);
        } else if (role == Role::Mask) {
            const Sprite* sprite = static_cast<const SpriteMask&>(*component).sprite;
            if (!sprite) continue;
            // Remembers the mask in force until now, so nested masks cut together and the inner
            // one doesn't replace the outer.
            scene.masks.push_back({sprite, matrix, around.mask});
            around.mask = static_cast<int>(scene.masks.size()) - 1;
        } else if (role == Role::Look) {
            // The nearest group replaces one further up; the two are not combined. The same holds
            // for lights.
            around.group = static_cast<const SpriteGroup*>(component.get());
        } else if (role == Role::Light) {
            around.light = static_cast<const SpriteLight*>(component.get());
        } else if (role == Role::Canvas) {
            scene.canvases.push_back(static_cast<const Canvas*>(component.get()));
            return true;
        }
    }
    return false;
}

// The surroundings are passed by value, so what one child changes doesn't reach its siblings. A
// hidden object takes its whole branch with it.
void Collect(const Object& object, const Mat4& above, Surroundings around) {
    if (!object.Shown()) return;
    const Mat4 matrix = above * object.LocalMatrix();
    // The walk doesn't enter a canvas, so a canvas inside another is never listed by itself;
    // Widgets draws its content along with the outer one.
    if (CollectOwn(object, matrix, around)) return;
    for (const auto& child : object.RawChildren()) Collect(*child, matrix, around);
}

// The pivot is a share of the size and lands on the object's place: a sprite of 64 pixels with
// pivot 0.5 and scale 1/32 reaches from -1 to 1.
Area AreaOf(const Sprite& sprite, float scale) { return {-sprite.pivot * sprite.size * scale, sprite.size * scale}; }

// A unit of the world is 32 of a canvas.
void DrawSprite(DrawList& list, const SpriteRenderer& renderer, Mat4 matrix, float alpha, float unit,
                const SpriteGroup* group = nullptr) {
    // Turning a column of the matrix round mirrors the sprite about its pivot; the matrix is a
    // copy, so nothing else is mirrored.
    if (renderer.flipX) matrix[0] *= -1;
    if (renderer.flipY) matrix[1] *= -1;
    const Sprite& sprite = *renderer.sprite;
    Tint tint{renderer.colour.WithAlpha(renderer.colour.a * alpha), renderer.grey, renderer.flash, renderer.glowing};
    // The group's colour multiplies and the stronger grey wins, but the group's flash shows only
    // while the sprite has none itself.
    if (group) {
        tint.colour = tint.colour * group->colour;
        tint.grey = std::max(tint.grey, group->grey);
        if (tint.flash.a <= 0) tint.flash = group->flash;
    }
    // A size of zero means the picture's own size. With unit 1 its pixels are scaled down to world
    // units; on a canvas the scale is 1.
    if (renderer.size == Vec2(0)) return list.Quad(sprite, matrix, AreaOf(sprite, unit / Sprite::kPixelsPerUnit), tint);
    const Vec2 size = renderer.size * Sprite::kPixelsPerUnit;
    // The area is laid out in pixels and the matrix scales it back. With 32 pixels to a unit, a
    // world size of 2 becomes 64 and ends as 2 again.
    list.Sliced(sprite, glm::scale(matrix, Vec3(unit / Sprite::kPixelsPerUnit)), {-sprite.pivot * size, size}, tint);
}

// The picture runs along the line, repeated as often as the texture's scale says.
void DrawLine(DrawList& list, const LineRenderer& line, float alpha) {
    constexpr int kMostRepeats = 200;
    // The ends are used as they are, without the object's matrix, and their z is dropped.
    const Vec2 from = line.from, way = Vec2(line.to) - from;
    const float length = glm::length(way);
    // Without a length there is no direction to divide by, and an infinite or broken one would
    // spoil the corners.
    if (length <= 0 || !std::isfinite(length)) return;
    const Sprite& sprite = line.sprite ? *line.sprite : Sprite::Plain;
    // Half the width at a right angle to the line, since the corners go to both sides with -1 and
    // 1.
    const Vec2 across = Vec2(-way.y, way.x) / length * 0.5f * line.width;
    // The lower bound keeps the divisions by repeats possible, the upper one limits the number of
    // pieces.
    const float repeats = std::clamp(std::abs(line.textureScale.x), 0.01f, static_cast<float>(kMostRepeats));
    // Only the fraction matters to a repeating picture; -0.25 becomes 0.75.
    const float offset = line.textureOffset.x - std::floor(line.textureOffset.x);

    std::vector<DrawVertex> corners;
    // The first number is the share of the line that lies behind, the second the place on the
    // picture; width and colour follow the first.
    const auto corner = [&](float along, float onSprite, float side) {
        const float width = glm::mix(line.startWidth, line.endWidth, along);
        const auto mixed = [&](float Colour::*part) {
            return glm::mix(line.startColour.*part, line.endColour.*part, along);
        };
        const Colour colour{mixed(&Colour::r), mixed(&Colour::g), mixed(&Colour::b), mixed(&Colour::a) * alpha};
        return DrawVertex{from + way * along + across * (width * side),
                          {onSprite, side * 0.5f + 0.5f},
                          {.colour = colour, .glowing = line.glowing}};
    };
    // Cuts the line wherever the picture starts anew. With 2.5 repeats and offset 0.25 the pieces
    // show 0.25 to 1, 0 to 1 and 0 to 0.75, with cuts at 0.75 and 1.75.
    for (float at = 0; at < repeats;) {
        const float begin = at + offset - std::floor(at + offset);
        // The smallest step keeps the loop moving when rounding puts begin at the very end of the
        // picture; the min calls below then keep that step from passing the line's end.
        const float end = std::min(1.0f, begin + repeats - at), next = at + std::max(end - begin, 1e-4f);
        const DrawVertex a = corner(at / repeats, begin, -1), b = corner(std::min(1.0f, next / repeats), end, -1);
        const DrawVertex c = corner(std::min(1.0f, next / repeats), end, 1), d = corner(at / repeats, begin, 1);
        corners.insert(corners.end(), {a, b, c, a, c, d});
        at = next;
    }
    list.Triangles(sprite, Mat4(1), corners);
}

void DrawShape(DrawList& list, Role role, const Component& component, int part, const Mat4& matrix, float alpha,
               float unit) {
    if (role == Role::Sprite) DrawSprite(list, static_cast<const SpriteRenderer&>(component), matrix, alpha, unit);
    if (role == Role::Line) DrawLine(list, static_cast<const LineRenderer&>(component), alpha);
    if (role == Role::Particles)
        ParticleDrawing::Draw(list, static_cast<const ParticleSystem&>(component), part, matrix, alpha, unit);
}

// The light lies in the window, so that it is seamless from one picture to the next.
void Shine(DrawList::State& state, size_t from, const SpriteLight& light) {
    // From above, whatever the ship's shape: along the diagonal of a long one the light would come from its stern.
    constexpr Vec2 kDirection{0.26f, -0.966f};
    const Vec2 size = light.area.size;
    if (size.x <= 0 || size.y <= 0) return;
    // The upper left corner of the area, where the light starts. It follows the object's position
    // but not its turning.
    const Vec2 corner = Vec2(light.object->Position()) + light.area.low + Vec2(0, size.y);
    const Vec2 start = state.view(corner);
    // The light runs as far as the area's diagonal reaches in its direction: for 4 by 10 that is
    // 0.26 * 4 + 0.966 * 10 = 10.7 units.
    const Vec2 way = state.view(corner + kDirection * glm::dot(kDirection, Vec2(size.x, -size.y))) - start;
    for (size_t i = from; i < state.vertices.size(); ++i) {
        ScreenVertex& vertex = state.vertices[i];
        // What glows or already flashes keeps its look. For the others the place along the way
        // counts, 0 at the upper left corner and 1 level with the lower right.
        if (!vertex.glow && !(vertex.flash >> 24))
            vertex.flash = Packed(SpriteLight::At(glm::dot(vertex.place - start, way) / glm::dot(way, way)));
    }
}

int PushMasks(DrawList& list, int mask) {
    if (mask < 0) return 0;
    const WorldMask& from = scene.masks[mask];
    // The outer masks are pushed first, so that popping removes the innermost first. The result
    // counts the pushes: 2 for a mask within one other.
    const int outer = PushMasks(list, from.outer);
    list.PushMask(*from.sprite, from.matrix, AreaOf(*from.sprite, 1 / Sprite::kPixelsPerUnit));
    return outer + 1;
}

uint32_t SeenLayers(const Camera& camera) {
    // One bit for each layer, so the order of a layer must stay below 32; no names at all means
    // all layers.
    if (camera.layers.empty()) return ~0u;
    uint32_t seen = 0;
    for (size_t from = 0; from < camera.layers.size();) {
        // The last name has no blank behind it, so its end is the end of the text. In "near far"
        // the names end at 4 and 8.
        const size_t to = std::min(camera.layers.find(' ', from), camera.layers.size());
        seen |= 1u << Layers::Order(camera.layers.substr(from, to - from));
        from = to + 1;
    }
    return seen;
}

// Draws a canvas depth first: an object, then its children above it, later siblings over earlier
// ones.
class Widgets {
public:
    explicit Widgets(DrawList& list) : list(list) {}

    void Draw(const Object& object, const Mat4& matrix, float alpha) {
        bool masked = false, byImage = false;
        // Groups and masks are gathered before anything is drawn, so they count wherever they
        // stand among the components.
        for (const auto& component : object.RawComponents()) {
            if (!component->Enabled()) continue;
            const Role role = RoleOf(*component);
            if (role == Role::Group) {
                const auto& group = static_cast<const CanvasGroup&>(*component);
                // Alphas multiply on the way down, 0.5 within 0.5 giving 0.25, unless a group
                // starts afresh with its own.
                alpha = group.ignoreParents ? group.alpha : alpha * group.alpha;
            } else if (role == Role::WidgetMask) {
                masked = true;
                byImage = static_cast<const Mask&>(*component).byImage;
            }
        }
        // An invisible object still passes on to its children, since a group below may ignore its
        // parents and be seen.
        if (alpha > 0) DrawOwn(object, matrix, alpha);
        // Pushed after the object's own graphics, so they aren't cut by its mask, only the
        // children are.
        if (masked) PushMask(object, matrix, byImage);
        for (const auto& child : object.RawChildren())
            if (child->Shown()) Draw(*child, matrix * child->LocalMatrix(), alpha);
        if (masked) list.Pop();
    }

private:
    // Long lists hold far more than their viewport shows. Light and writing may reach beyond the rectangle.
    bool MayBeSeen(const Rect& rect, const Mat4& matrix) const {
        constexpr float kBeyond = 200;
        const ScreenPlane plane = list.Raw().view * matrix;
        const Area area = rect.Own();
        const Vec2 middle = plane(area.Centre()), half = area.size * 0.5f + Vec2(kBeyond);
        // Half the size of the upright box around the rectangle, even when it is turned. For 200
        // by 200, the margin makes each half 300; turned by 45 degrees at scale 1, the box reaches
        // 424 each way.
        const Vec2 reach = glm::abs(plane.alongX) * half.x + glm::abs(plane.alongY) * half.y;
        return list.Raw().Sees(middle - reach, middle + reach);
    }

    void DrawOwn(const Object& object, const Mat4& matrix, float alpha) {
        // Skips only what this object draws itself. The children are tested one by one, as they
        // may lie outside its rectangle.
        if (object.rect && !MayBeSeen(*object.rect, matrix)) return;
        for (const auto& component : object.RawComponents()) {
            if (!component->Enabled()) continue;
            const Role role = RoleOf(*component);
            if (role == Role::Graphic) {
                auto& graphic = static_cast<Graphic&>(*component);
                // The number of clips before drawing; those a graphic leaves open are popped
                // afterwards, or they would cut the widgets that follow and upset the Pop in Draw.
                const size_t clips = list.Raw().clips.size();
                World::Guard(&graphic, [&] { graphic.Draw(list, matrix, alpha); });
                while (list.Raw().clips.size() > clips) list.Pop();
            } else if (role == Role::Particles) {
                const auto& system = static_cast<const ParticleSystem&>(*component);
                // On a canvas the emitters come in their own sequence at the object's place in the
                // tree; layers and orders play no part.
                for (size_t part = 0; part < ParticleDrawing::Emitters(system).size(); ++part)
                    DrawShape(list, role, system, static_cast<int>(part), matrix, alpha, Sprite::kPixelsPerUnit);
            } else if (role == Role::Line ||
                       (role == Role::Sprite && static_cast<SpriteRenderer&>(*component).sprite)) {
                // A sprite renderer gets here only with a picture, because DrawSprite uses it
                // without asking.
                DrawShape(list, role, *component, 0, matrix, alpha, Sprite::kPixelsPerUnit);
            }
        }
    }

    void PushMask(const Object& object, const Mat4& matrix, bool byImage) {
        const Ref<Graphic> graphic = byImage ? object.Get<Graphic>() : Ref<Graphic>();
        const Area area = object.rect ? object.rect->Own() : Area{};
        // Either way exactly one entry is pushed, which Draw pops. A mask by image falls back to
        // the rectangle when there is no graphic or picture; without a rectangle the area is
        // empty.
        if (graphic && graphic->Picture()) list.PushMask(*graphic->Picture(), matrix, area);
        else list.PushClip(matrix, area);
    }

    DrawList& list;
};

void DrawCanvas(DrawList& list, const Canvas& canvas, Vec2 window) {
    const float scale = canvas.ScaleFactor();
    // The canvas has its origin in the middle of the window: at scale 2 in a window of 800 by 600,
    // the point (10, 0) lands at (420, 300).
    list.Raw().view = {{scale, 0}, {0, scale}, window * 0.5f};
    Widgets(list).Draw(*canvas.object, canvas.object->WorldMatrix(), 1);
}

void CollectAll() {
    scene.shapes.clear();
    scene.order.clear();
    scene.masks.clear();
    scene.canvases.clear();
    for (const Object* root : WorldRoots()) Collect(*root, Mat4(1), {});
    std::sort(scene.order.begin(), scene.order.end());
    // Stable, so canvases of equal order stay as they are in the tree, the later one on top.
    std::stable_sort(scene.canvases.begin(), scene.canvases.end(),
                     [](auto* a, auto* b) { return a->order < b->order; });
}
}  // namespace

void Scene::DrawWorld(DrawList& list, const Camera& camera, const Mat4& matrix, Area area) {
    DrawList::State& state = list.Raw();
    const ScreenPlane before = state.view;
    // Pushed while the caller's view still holds, since the area is in the caller's units and not
    // in those of the world.
    list.PushClip(matrix, area);
    // Read from the right: the camera brings the world into the area, the matrix places the area,
    // and the old view takes it to the window.
    state.view = before * matrix * camera.View(area);
    const uint32_t layers = SeenLayers(camera);
    const float depth = camera.object->Position().z;
    int mask = -1, pushed = 0;
    const auto unmask = [&] {
        for (; pushed > 0; --pushed) list.Pop();
    };
    for (const auto& [key, index] : scene.order) {
        const Shape& shape = scene.shapes[index];
        if (!(layers >> shape.layer & 1) || std::abs(shape.matrix[3].z - depth) > kFarthestDepth) continue;
        // Masks change only when the next shape has another one, so neighbours under the same mask
        // share it. The whole chain is popped and pushed anew, even if the two have outer masks in
        // common.
        if (shape.around.mask != mask) {
            unmask();
            pushed = PushMasks(list, mask = shape.around.mask);
        }
        if (shape.role != Role::Sprite) {
            // Lines and particles take only the alpha of their group; its colour, grey and flash
            // reach sprites alone.
            const float alpha = shape.around.group ? shape.around.group->colour.a : 1;
            DrawShape(list, shape.role, *shape.component, shape.part, shape.matrix, alpha, 1);
            continue;
        }
        // Marks where this sprite's vertices begin, so that Shine leaves earlier ones untouched.
        const size_t first = state.vertices.size();
        DrawSprite(list, static_cast<const SpriteRenderer&>(*shape.component), shape.matrix, 1, 1, shape.around.group);
        if (shape.around.light) Shine(state, first, *shape.around.light);
    }
    // The last masks must go before the clip, since Pop takes whatever was pushed last.
    unmask();
    list.Pop();
    state.view = before;
}

void Scene::Draw(DrawList& list, Vec2 window) {
    list.Raw().Begin(window);
    // Before any camera draws, as DrawWorld reads what is collected here.
    CollectAll();
    SkyCamera::DrawSky(list, window);
    // A camera's window is given in shares of the whole: low 0.5 in a window 800 wide starts at
    // pixel 400.
    for (const Camera* camera : Camera::Drawn())
        DrawWorld(list, *camera, Mat4(1), {camera->window.low * window, camera->window.size * window});
    // Last, so that canvases cover the world, and also because DrawCanvas sets the view without
    // putting the old one back.
    for (const Canvas* canvas : scene.canvases) DrawCanvas(list, *canvas, window);
}
