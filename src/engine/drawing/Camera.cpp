/*
 * Keeps lists of the enabled cameras and skies and works out how world places, screen pixels and
 * the sky's picture relate. Main and Drawn search the cameras in the order of enabling, while
 * DrawSky takes the sky enabled last. View leads from the world to a picture's area; ToScreen uses
 * it for the camera's window, and ToWorld goes the other way.
 */
#include "engine/drawing/Camera.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/app/App.h"
#include "engine/drawing/DrawState.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Scene.h"
#include "engine/widgets/CameraView.h"

template struct Registered<Camera>;
template struct Registered<SkyCamera>;
template struct Registered<CameraView>;

namespace {
// The sky's pictures repeat without a seam, twice on the way around.
constexpr float kDegreesAcross = 180;
// The widest view, which shows the picture's whole height.
constexpr float kWidestField = 90;

std::vector<Camera*> cameras;
std::vector<SkyCamera*> skies;
}  // namespace

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

Ref<Camera> Camera::Main() {
    const auto found = std::ranges::find_if(cameras, [](const Camera* camera) { return camera->main; });
    return found == cameras.end() ? nullptr : *found;
}

std::vector<const Camera*> Camera::Drawn() {
    std::vector<const Camera*> drawn;
    for (const Camera* camera : cameras)
        if (camera->onScreen && camera->size > 0) drawn.push_back(camera);
    // Cameras of equal order stay in the order in which they were enabled.
    std::ranges::stable_sort(drawn, {}, &Camera::order);
    return drawn;
}

float Camera::Aspect() const {
    const Vec2 pixels = window.size * App::WindowSize();
    return pixels.x / pixels.y;
}

Mat4 Camera::View(Area area) const {
    // Half the area's height stands for `size` units: 1080 pixels at size 11.25 give 48 pixels a
    // unit, across as well as up.
    const Mat4 toArea = glm::scale(glm::translate(Mat4(1), Vec3(area.Centre(), 0)), Vec3(area.size.y * 0.5f / size));
    return toArea * glm::mat4_cast(glm::inverse(object->Turn())) * glm::translate(Mat4(1), -object->Position());
}

Vec2 Camera::ToScreen(Vec3 world) const {
    const Vec2 screen = App::WindowSize();
    return View({window.low * screen, window.size * screen}) * glm::vec4(world, 1);
}

Vec3 Camera::ToWorld(Vec2 screen, float distance) const {
    const Vec2 all = App::WindowSize();
    const Vec2 centre = (window.low + window.size * 0.5f) * all;
    const Vec2 seen = (screen - centre) * (2 * size / (window.size.y * all.y));
    return object->Position() + object->Turn() * Vec3(seen, distance);
}

void CameraView::Draw(DrawList& list, const Mat4& matrix, float /*alpha*/) {
    if (camera && camera->size > 0) Scene::DrawWorld(list, *camera, matrix, object->rect->Own());
}

void SkyCamera::OnEnable() {
    // Without this the first drawing would shift the picture by all of the turn made while the sky
    // was disabled.
    drawnTurn = object->Turn();
    skies.push_back(this);
}
void SkyCamera::OnDisable() { std::erase(skies, this); }

void SkyCamera::DrawSky(DrawList& list, Vec2 window) {
    if (skies.empty()) return;
    skies.back()->Draw(list, window);
    Mesh::DrawShown(list, window, *skies.back());
}

// Follows the turn step by step, so that it may go over the poles.
void SkyCamera::Draw(DrawList& list, Vec2 window) {
    if (!sky || sky->size.x <= 0 || sky->size.y <= 0) return;
    const Quat turn = object->Turn();
    const Quat step = glm::inverse(drawnTurn) * turn;
    // For a small turn, twice the quaternion's vector part is the angle in radians about each
    // axis. A quaternion and its negative are the same turn, so a negative w flips the signs to
    // get the short way.
    const Vec3 angles = glm::degrees(2.0f * Vec3(step.x, step.y, step.z) * (step.w < 0 ? -1.0f : 1.0f));
    drawnTurn = turn;
    const Vec2 ratio(1, sky->size.x / sky->size.y);
    shift += Vec2(angles.y, -angles.x) / kDegreesAcross * ratio;
    shift -= glm::floor(shift);

    // The picture grows slower than the view narrows: it stays sharp.
    const float share = std::sqrt(std::clamp(fieldOfView, 10.0f, kWidestField) / kWidestField);
    // At 90 degrees the share is 1 and the picture is as high as the window; at 22.5 it is a half,
    // and the picture is twice as high.
    const Vec2 tile = sky->size * (window.y / (sky->size.y * share));
    const Vec2 low = (window - tile) * 0.5f - shift * tile;
    // The first and last copies that meet the window: 1600 wide in a window of 1200, with a shift
    // of 0.25, low is -600, so copies 0 and 1 are drawn.
    const glm::ivec2 first = glm::floor(-low / tile), last = glm::floor((window - low) / tile);
    for (int y = first.y; y <= last.y; ++y)
        for (int x = first.x; x <= last.x; ++x)
            list.Quad(*sky, Mat4(1), {low + Vec2(x, y) * tile, tile}, {.colour = tint});
}
