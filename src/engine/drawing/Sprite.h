// Pictures by name, from the atlas that the art program draws, from single files, or from a download.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/basics/Geometry.h"

class Sprite {
public:
    std::string name;
    Vec2 size{0};      // in units of the canvas; 32 of them make a unit of the world
    Vec2 pivot{0.5f};  // 0 to 1 from the lower left corner; where the world's sprites stand
    float left = 0, top = 0, right = 0, bottom = 0;  // borders that a sliced image keeps
    float density = 1;                               // pixels to the unit

    // Where its pixels stand: a page of the renderer, the part of it, and the part of the picture that is not empty
    // (both from the lower left, 0 to 1).
    int page = -1;
    Area onPage, trimmed{{0, 0}, {1, 1}};

    static constexpr float kPixelsPerUnit = 32;
    // A white area, for what has a colour and no picture. It breaks no batch.
    static const Sprite Plain;
};

class Sprites {
public:
    // Reads what the atlas holds, if nobody did yet; its pixels come when they are first drawn.
    static void Load();
    // Null when there is none of that name; it is logged once.
    static const Sprite* Find(const std::string& name);
    static bool Exists(const std::string& name);
    // Makes a picture from PNG or JPEG data, or from pixels (rows from the top, RGBA); null when it can't be read. One
    // of the same name is replaced, and whoever shows it shows the new one.
    static const Sprite* FromFile(const std::string& name, std::span<const uint8_t> data);
    static const Sprite* FromPixels(const std::string& name, int width, int height, const uint8_t* rgba);
    // New pixels for a picture made by FromPixels, such as the next frame of a video.
    static void Replace(const Sprite* sprite, const uint8_t* rgba);
};
