/*
 * Surrounds its object with a cube that shows one picture on the inside. OnStart builds the mesh
 * once in a child object and then hands it the picture through ChangeSkyBox, which needs that mesh
 * and so can't be called earlier. After a change of material, ChangeSkyBox has to be called again.
 */
#include "dormant/SpaceBoxST.h"

#include "engine/drawing/Mesh.h"
#include "engine/objects/Object.h"

template struct Registered<SpaceBoxST>;

namespace {

constexpr float kCubePictureSize = 512;

struct CubeFace {
    // Entry i of corners goes with entry i of onPicture, whose numbers are pixels of a picture 512
    // wide and high.
    int corners[4];
    Vec2 onPicture[4];  // each cell ends a little inside its edges, so that no neighbour shows
};

// clang-format off
constexpr Vec3 kCubeCorners[] = {{-1, -1, 1}, {1, -1, 1}, {1, -1, -1}, {-1, -1, -1},
                                 {-1, 1, 1},  {1, 1, 1},  {1, 1, -1},  {-1, 1, -1}};
constexpr CubeFace kCubeFaces[] = {  // bottom, left, front, back, right, top
    {{0, 1, 2, 3}, {{341, 257}, {341, 511}, {511, 511}, {511, 257}}},
    {{7, 4, 0, 3}, {{341, 255}, {511, 255}, {511, 1},   {341, 1}}},
    {{4, 5, 1, 0}, {{171, 257}, {171, 511}, {341, 511}, {341, 257}}},
    {{6, 7, 3, 2}, {{171, 255}, {341, 255}, {341, 1},   {171, 1}}},
    {{5, 6, 2, 1}, {{1, 255},   {171, 255}, {171, 1},   {1, 1}}},
    {{7, 6, 5, 4}, {{1, 257},   {1, 511},   {171, 511}, {171, 257}}},
};
// clang-format on

}  // namespace

void SpaceBoxST::OnStart() {
    _spaceBoxST = Object::Make("SpaceBoxST", object);
    _meshFilter = _spaceBoxST->Add<Mesh>();
    for (const CubeFace& face : kCubeFaces) {
        // A corner of the cube has a different picture point on each face, so faces share no
        // vertices. The second face starts at 4, and its triangles are 4, 5, 7 and 5, 6, 7.
        const int first = static_cast<int>(_meshFilter->vertices.size());
        for (int i = 0; i < 4; ++i)
            _meshFilter->vertices.push_back(
                {kCubeCorners[face.corners[i]] / 2.0f, face.onPicture[i] / kCubePictureSize});
        for (const int corner : {0, 1, 3, 1, 2, 3}) _meshFilter->triangles.push_back(first + corner);
    }
    ChangeSkyBox();
}

void SpaceBoxST::ChangeSkyBox() { _meshFilter->sprite = material; }

void SpaceBoxST::OnLateFrame() { _spaceBoxST->SetTurn(Quat(1, 0, 0, 0)); }
