// Draws the loaded screens on OpenGL ES 3: sky, sprites by layer, canvases. Without a window it draws offscreen, and
// headless tests do without it altogether.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

class Renderer {
public:
    // Chooses the kind of surface, before SDL opens its video part and makes the window. Without a display, or when
    // asked to, it draws offscreen.
    static void Prepare(bool offscreen);
    // Opens the drawing surface of an SDL window; throws when there is none to be had.
    static void Open(void* window);
    static void Close();
    static bool Opened();

    // A frame, as large as the window is now.
    static void Draw();
    // While nobody watches, frames are put together but only painted when a picture of them is taken: without a
    // graphics card painting takes nearly all the time.
    static void PaintForPicturesOnly(bool on);
    // The last frame as a PNG file, or as pixels (rows from the top, RGBA).
    static bool SavePicture(const std::string& path);
    static std::vector<uint8_t> ReadPixels(int& width, int& height);

    struct Counts {
        int calls = 0, quads = 0;
    };
    static Counts LastFrame();
};
