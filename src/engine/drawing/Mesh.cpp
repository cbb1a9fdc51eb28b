/*
 * Turns the enabled meshes into flat picture triangles in pixels of the window. DrawShown goes
 * through them in the order they were enabled, which is also the order they cover each other. Draw
 * brings the vertices into the camera's space, Projection splits and projects them, and the draw
 * list gets them with an identity matrix, as the perspective is already in them.
 */
#include "engine/drawing/Mesh.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"

template struct Registered<Mesh>;

namespace {

// The renderer lays a picture flat over a triangle. In small pieces it follows the perspective all the same.
constexpr int kHalvings = 4;
constexpr float kNearest = 0.01f;  // in front of the camera

std::vector<const Mesh*> shown;

Mesh::Vertex Middle(const Mesh::Vertex& a, const Mesh::Vertex& b) {
    return {(a.place + b.place) * 0.5f, (a.onSprite + b.onSprite) * 0.5f};
}

// Sees the vertices from the camera, which looks along z.
struct Projection {
    Vec2 centre;
    float zoom;  // pixels to the unit at a distance of 1
    Colour tint;
    std::vector<DrawVertex> drawn = {};

    // Each halving makes four triangles of one, so 4 halvings give 256. Splitting comes before the
    // division by z, which keeps the picture right in depth. A piece with a corner nearer than
    // kNearest is left out whole, not cut.
    void Add(const Mesh::Vertex& a, const Mesh::Vertex& b, const Mesh::Vertex& c, int halvings) {
        if (halvings > 0) {
            const Mesh::Vertex ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
            Add(a, ab, ca, halvings - 1);
            Add(ab, b, bc, halvings - 1);
            Add(ca, bc, c, halvings - 1);
            Add(ab, bc, ca, halvings - 1);
        } else if (std::min({a.place.z, b.place.z, c.place.z}) >= kNearest) {
            for (const Mesh::Vertex* vertex : {&a, &b, &c})
                drawn.push_back(
                    {centre + Vec2(vertex->place) * (zoom / vertex->place.z), vertex->onSprite, {.colour = tint}});
        }
    }
};

}  // namespace

void Mesh::OnEnable() { shown.push_back(this); }
void Mesh::OnDisable() { std::erase(shown, this); }

void Mesh::DrawShown(DrawList& list, Vec2 window, const SkyCamera& camera) {
    for (const Mesh* mesh : shown)
        if (mesh->sprite) mesh->Draw(list, window, camera);
}

void Mesh::Draw(DrawList& list, Vec2 window, const SkyCamera& camera) const {
    const Mat4 toCamera = glm::mat4_cast(glm::inverse(camera.object->Turn())) *
                          glm::translate(Mat4(1), -camera.object->Position()) * object->WorldMatrix();
    // The field of view is the vertical one: 90 degrees in a window 1080 high give 540 pixels to
    // the unit.
    const float zoom = window.y * 0.5f / std::tan(glm::radians(camera.fieldOfView) * 0.5f);
    Projection seen{window * 0.5f, zoom, camera.tint};
    const auto vertex = [&](size_t corner) {
        const Vertex& from = vertices[static_cast<size_t>(triangles[corner])];
        return Vertex{toCamera * glm::vec4(from.place, 1), from.onSprite};
    };
    // An incomplete triangle at the end is ignored: 7 indices draw two.
    for (size_t i = 0; i + 3 <= triangles.size(); i += 3) seen.Add(vertex(i), vertex(i + 1), vertex(i + 2), kHalvings);
    list.Triangles(*sprite, Mat4(1), seen.drawn);
}
