// A source registers the pictures that it draws:
//
//     const Pictures lamps{{"lamp-red", 32, 32, [](Pen& p) { p.Lamp(16, 16, Red, 6); }},
//                          Picture("lamp-row", 96, 32, LampRow).Pivot(0, .5)};
//
// Names are lower-case words with hyphens. A picture may draw beyond its size: shadows and light that fall outside
// are kept, and the size stays that of the thing itself.
#pragma once

#include <filesystem>
#include <source_location>
#include <stdexcept>

#include "Pen.h"

struct Picture {
    Picture(std::string name, double width, double height, Pen::Recipe draw)
        : name(std::move(name)), width(width), height(height), draw(std::move(draw)) {}

    // Where an object's position lies, as fractions from the left and from the bottom; the centre unless given.
    Picture& Pivot(double x, double y) { return pivotX = x, pivotY = y, *this; }
    // Edges that keep their size when the picture is stretched.
    Picture& Border(double all) { return Border(all, all, all, all); }
    Picture& Border(double l, double t, double r, double b) { return left = l, top = t, right = r, bottom = b, *this; }
    // Pixels per unit. The interface has 2, so that it is crisp on large screens.
    Picture& Density(double pixels) { return density = pixels, *this; }
    // How far shadow and light may reach beyond the picture's size.
    Picture& Margin(double units) { return margin = units, *this; }
    // A large picture in a file of its own: pictures/NAME.png, or .jpg if nothing shows through it.
    Picture& Alone(const char* type = "png") { return alone = type, margin = 0, *this; }

    std::string name;
    double width, height;
    Pen::Recipe draw;
    double pivotX = .5, pivotY = .5, left = 0, top = 0, right = 0, bottom = 0;
    double density = 2, margin = 32;
    std::string alone;
    std::string family;  // the folder of its source; pictures of one folder lie together, so that few batches draw them
};

class Pictures {
public:
    Pictures(std::initializer_list<Picture> pictures, std::source_location where = std::source_location::current())
        : Pictures(std::vector<Picture>(pictures), where) {}
    explicit Pictures(std::vector<Picture> pictures, std::source_location where = std::source_location::current()) {
        const std::string family = std::filesystem::path(where.file_name()).parent_path().filename();
        for (Picture& p : pictures) {
            p.family = family;
            All().push_back(std::move(p));
        }
    }
    static std::vector<Picture>& All() {
        static std::vector<Picture> all;
        return all;
    }
    static const Picture& Find(const std::string& name) {
        for (const Picture& each : All())
            if (each.name == name) return each;
        throw std::invalid_argument("nobody draws the picture " + name);
    }
};

// More names for a picture, each with a width of its own where it stands larger or smaller there.
struct OtherName {
    std::string name, of;
    double width = 0;
};

class OtherNames {
public:
    OtherNames(std::initializer_list<OtherName> names) { All().insert(All().end(), names); }
    static std::vector<OtherName>& All() {
        static std::vector<OtherName> all;
        return all;
    }
};
