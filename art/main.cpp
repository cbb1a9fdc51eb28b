// Draws every picture of the game: art FOLDER [--sheet]
#include <cmath>
#include <cstdio>
#include <filesystem>

#include "Pictures.h"

int main(int argc, char** argv) {
    if (argc < 2) return std::puts("art FOLDER"), 1;
    std::filesystem::create_directories(argv[1]);
    for (const Picture& picture : Pictures::All()) {
        const double scale = picture.density, margin = picture.margin;
        cairo_surface_t* surface =
            cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil((picture.width + 2 * margin) * scale)),
                                       int(std::ceil((picture.height + 2 * margin) * scale)));
        cairo_t* cr = cairo_create(surface);
        cairo_scale(cr, scale, scale);
        cairo_translate(cr, margin, margin);
        Pen pen(cr);
        picture.draw(pen);
        cairo_surface_write_to_png(surface, (std::string(argv[1]) + "/" + picture.name + ".png").c_str());
        cairo_destroy(cr);
        cairo_surface_destroy(surface);
    }
}
