// "Haste. We are already there." The advert that the crew of a passing transporter shows, half a minute long. Its words
// come as captions in the player's language (STRKEY#HASTEADSCRIPT), so the pictures follow their times.
#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>

#include "Pictures.h"
#include "film/Film.h"
#include "parts/Fittings.h"

namespace {

constexpr int kWidth = 640, kHeight = 360, kRate = 15;
constexpr double kReach = 80;  // of light and shadow around a picture

// Pictures drawn once and moved about.
class Cast {
public:
    // The cast owns its surfaces and frees them here, so scenes take it by reference and do not
    // copy it.
    ~Cast() {
        for (auto& [name, surface] : surfaces) cairo_surface_destroy(surface);
    }
    // With its middle at a place.
    void Show(cairo_t* cr, const std::string& name, double x, double y, double scale, double turn = 0,
              double alpha = 1) {
        const Picture& picture = Pictures::Find(name);
        // A new name yields an empty slot, which is filled through this reference; later calls
        // find the finished surface. The picture is drawn at its own size plus the reach, so a
        // transporter of 300 by 112 takes 460 by 272.
        cairo_surface_t*& surface = surfaces[name];
        if (!surface) {
            surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(picture.width + 2 * kReach),
                                                 int(picture.height + 2 * kReach));
            cairo_t* draw = cairo_create(surface);
            cairo_translate(draw, kReach, kReach);
            Pen pen(draw);
            picture.draw(pen);
            cairo_destroy(draw);
        }
        cairo_save(cr);
        // With this order the picture turns and grows around its own middle, because the offset to
        // its corner is applied last, in the picture's own measure.
        cairo_translate(cr, x, y);
        cairo_rotate(cr, turn);
        cairo_scale(cr, scale, scale);
        cairo_set_source_surface(cr, surface, -picture.width / 2 - kReach, -picture.height / 2 - kReach);
        // The filter belongs to the current source, so it must be set after the surface has been
        // chosen.
        cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_BILINEAR);
        cairo_paint_with_alpha(cr, alpha);
        cairo_restore(cr);
    }

private:
    std::map<std::string, cairo_surface_t*> surfaces;
};

// How far the time has come between two moments, from 0 to 1, and held at the ends. The second
// moment must be later than the first. For 1.6 to 3.4, a time of 2.5 gives .5.
double Part(double time, double from, double to) { return std::clamp((time - from) / (to - from), 0., 1.); }

// Containers between a nose and two jets, flying to the right. Only one company writes its name on them.
void DrawTransporter(Pen& p, bool haste) {
    for (const double y : {34., 62.}) {
        p.Tube(2, y, 34, 16, "steel");
        if (haste)
            p.Poly({{4, y + 1}, {4, y + 15}, {-70, y + 8}}, Lin({{0, "#ffc04d", 0}, {1, "#fff2cc"}}, {0, 0, 1, 0}));
    }
    p.Plate(BoxPts(30, 34, 210, 44, 6), 4, "hull");
    const ToneOf loads[] = {"brass", ToneOfColour("#4f7690"), ToneOfColour("#8a5a3a")};
    // The lower row starts one load further on, so the same colour never stands above itself.
    for (int i = 0; i < 3; i++)
        for (const double y : {14., 57.})
            Crate(p, 42 + i * 62, y, 58, 41, haste ? ToneOf("armour") : loads[(i + (y > 20)) % 3], false);
    p.Plate({{232, 22}, {272, 34}, {296, 56}, {272, 78}, {232, 90}}, 4, "hull", 5);
    p.Plate({{238, 30}, {264, 38}, {280, 56}, {264, 74}, {238, 82}}, 4, "armour", 3);
    Glass(p, {{258, 44}, {272, 48}, {280, 56}, {272, 64}, {258, 68}});
    p.Vent(241, 46, 11, 20, 4);
    for (const double y : {32., 80.}) p.Lamp(270, y, "warm", 2, 5);
    if (!haste) return;
    // Drawn after the crates, so the banner runs across all of them.
    p.Poly({{40, 36}, {228, 36}, {228, 76}, {40, 76}}, "#f7365c");
    p.Text("HASTE", 134, 69, 38, kWarm, {.at = At::Middle, .space = 7});
}

// The flames of the second ship reach 70 to the left of its picture, so the margin must be wider
// than that.
const Pictures ships{{"transporter", 300, 112, [](Pen& p) { DrawTransporter(p, false); }},
                     Picture("transporter-haste", 300, 112, [](Pen& p) { DrawTransporter(p, true); }).Margin(kReach)};
const char* const kTransporter = "transporter-haste";

void Streaks(cairo_t* cr, double time, int count, double alpha) {
    for (int i = 0; i < count; i++) {
        // Speeds and starts come from the index alone, so a frame needs nothing from the one
        // before. A streak runs from x = 840 to -300 and then begins again. The fastest is almost
        // 270 long, so even its right end has left the picture before it jumps back.
        const double speed = 900 + i * 173 % 900, x = kWidth + 200 - std::fmod(time * speed + i * 211, kWidth + 500),
                     y = (i * 97) % kHeight;
        cairo_set_source_rgba(cr, .75, .95, 1, alpha * (.3 + .1 * (i % 5)));
        cairo_set_line_width(cr, 1 + i % 3);
        cairo_move_to(cr, x, y);
        cairo_line_to(cr, x + 90 + speed / 10, y);
        cairo_stroke(cr);
    }
}

// The scenes. Each gets the seconds since it began.

// Others wait in a queue that hardly moves.
void Waiting(Cast& cast, cairo_t* cr, double time) {
    cast.Show(cr, "sky-05", 320 - time * 4, 180, .5);
    cast.Show(cr, "planet-desert", 560, 330, 1.2);
    // The ships creep 3 pixels a second, 30 in the whole scene, and each sways at its own phase so
    // that they don't move as one.
    for (int i = 0; i < 4; i++)
        cast.Show(cr, "transporter", 20 + i * 190 + time * 3, 170 + 14 * std::sin(time * .6 + i * 2), .56,
                  .03 * std::sin(time * .7 + i));
    cairo_set_source_rgba(cr, .05, .08, .14, .35);
    cairo_paint(cr);
}

// The transporter comes from far behind and is gone.
void Arriving(Cast& cast, cairo_t* cr, double time) {
    cast.Show(cr, "sky-02", 400 - time * 60, 180, .6);
    Streaks(cr, time, 40, Part(time, 0, 2.6));
    // The power .4 brings the ship in fast and lets it slow down at the middle, x = 320. The
    // square then pulls it away ever faster, to 1020 at 6.2 seconds, which is also the length of
    // this scene.
    const double way = Part(time, 1.6, 3.4), away = Part(time, 5, 6.2);
    cast.Show(cr, kTransporter, -260 + 580 * std::pow(way, .4) + 700 * away * away, 180 + 10 * std::sin(time * 9), 1.3);
}

// A new sky every quarter of a second.
void Skies(Cast& cast, cairo_t* cr, double time) {
    // Counts the skies from 1 to 12 and begins again. Names have two digits, so those below 10
    // need a zero in front.
    const int sector = 1 + int(time * 4) % 12;
    cast.Show(cr, "sky-" + std::string(sector < 10 ? "0" : "") + std::to_string(sector), 320, 180, .5);
    Streaks(cr, time, 46, 1);
    cast.Show(cr, kTransporter, 320 + 14 * std::sin(time * 11), 180 + 9 * std::sin(time * 13), 1.2);
}

void Border(Cast& cast, cairo_t* cr, double time) {
    cast.Show(cr, "sky-08", 228 - time * 14, 180, .5);
    for (int i = 0; i < 3; i++) cast.Show(cr, "parts_def_all_lv5", 420, 60 + i * 120, .8, time * .4);
    const double way = Part(time, 1, 2.2);
    Streaks(cr, time, 20, way);
    cast.Show(cr, kTransporter, -200 + 1100 * way, 180, 1.1);
    // A white flash, strongest at 1.65 seconds and gone a sixth of a second to either side. At
    // that moment the ship is at about x = 396, just short of the row at 420.
    cairo_set_source_rgba(cr, 1, 1, 1, .8 * std::max(0., 1 - std::abs(time - 1.65) * 6));
    cairo_paint(cr);
}

void Name(Cast& cast, cairo_t* cr, double time) {
    cast.Show(cr, "sky-03", 320, 180, .546 + time * .002);
    Pen p(cr);
    // The name rushes in from the left and slows down: its middle is at -580 at first, at 95 after
    // .2 seconds and at 320 after .4.
    const double come = Part(time, 0, .4);
    p.Open({.x = 320 - 900 * (1 - come) * (1 - come), .y = 170, .opacity = come});
    p.Poly({{-220, -62}, {230, -62}, {200, 40}, {-250, 40}}, "#f7365c");
    p.Poly({{-262, -62}, {-236, -62}, {-266, 40}, {-292, 40}}, "#ffc04d");
    p.Text("HASTE", -8, 22, 96, kWarm, {.at = At::Middle, .space = 6});
    // Must come before the transporter is shown, which uses the same context and would otherwise
    // be placed from the moved origin.
    p.Shut();
    cast.Show(cr, kTransporter, -150 + 900 * Part(time, 2, 6), 290, .6);
}

// A scene's own times count from its start, so changing a length here may cut off movements that
// are timed to its end.
struct Scene {
    double length;
    void (*draw)(Cast&, cairo_t*, double);
};
// They follow the times of the captions.
constexpr Scene kScenes[] = {{10, Waiting}, {6.2, Arriving}, {3.2, Skies}, {3.6, Border}, {6.5, Name}};

void DrawAdvert(const std::filesystem::path& file, const std::filesystem::path& tune) {
    Film film(file, kWidth, kHeight, kRate, tune);
    Cast cast;
    // One picture serves for every frame and is not cleared between them; each scene begins by
    // laying a sky over the last one.
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_RGB24, kWidth, kHeight);
    cairo_t* cr = cairo_create(picture);
    const double length = std::accumulate(std::begin(kScenes), std::end(kScenes), 0.,
                                          [](double sum, const Scene& scene) { return sum + scene.length; });
    double begun = 0;
    // The frame number runs on through all scenes and is compared with the time since the film
    // began, so rounding doesn't add up from scene to scene. The first scene takes frames 0 to
    // 149.
    for (int frame = 0; const Scene& scene : kScenes) {
        for (; frame < (begun + scene.length) * kRate; frame++) {
            const double time = double(frame) / kRate;
            scene.draw(cast, cr, time - begun);
            // Black over the finished scene: full at the start, half at .3 seconds, none from .6
            // on, and back again during the last .6 seconds of the film.
            cairo_set_source_rgba(cr, 0, 0, 0, 1 - Part(time, 0, .6) * (1 - Part(time, length - .6, length)));
            cairo_paint(cr);
            film.Add(picture);
        }
        begun += scene.length;
    }
    film.Finish();
    cairo_destroy(cr);
    cairo_surface_destroy(picture);
}

}  // namespace

void MakeFilms(const std::filesystem::path& folder) {
    // The film is made again when the running program is newer than it, so a fresh build is enough
    // to renew it.
    const std::filesystem::path file = folder / "Video/haste_ad_01.mkv";
    // It takes a moment, and changes only with this program.
    if (exists(file) && last_write_time(file) > last_write_time(std::filesystem::path("/proc/self/exe"))) return;
    create_directories(file.parent_path());
    // The film is written under another name and renamed once complete. A run that breaks off thus
    // leaves no half-made film that the check above would take for a finished one.
    const std::filesystem::path part = folder / "Video/part";
    DrawAdvert(part, folder / "sounds/op_01.ogg");
    rename(part, file);
}
