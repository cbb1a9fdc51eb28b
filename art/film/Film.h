// Writes a film, one drawn picture after the other, with a tune below it.
#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>

class Film {
public:
    // The tune is an Ogg file; it lasts as long as the pictures.
    Film(const std::filesystem::path& file, int width, int height, int picturesPerSecond,
         const std::filesystem::path& tune);
    ~Film();
    void Add(cairo_surface_t* picture);
    void Finish();

private:
    struct Writer;
    std::unique_ptr<Writer> writer;
};

// All films of the game, into FOLDER/Video.
void MakeFilms(const std::filesystem::path& folder);
