// The Spielban's column of light, as a sheet of frames, and the sight through which skills are aimed.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "effects/Effects.h"
#include "space/Noise.h"

namespace {

// Computes an animated column of light as one sheet of frames and draws the parts of an aiming
// sight. ColumnSheet visits the sheet point by point, works out from the position which frame it
// is in, and derives the column's width and brightness from that frame and the place inside its
// cell. The constants here tie the sheet's layout to its timing, and the list at the end uses them
// again for the picture sizes.
constexpr int kColumnCellWidth = 48, kColumnCellHeight = 160, kColumnCellsInLine = 12, kColumnLines = 2;
// The three phases add up to 24, which has to equal the cells in the sheet, 12 * 2. Frames 0 to 5
// open, 6 to 13 stay open, 14 to 23 close.
constexpr int kColumnOpeningFrames = 6, kColumnOpenFrames = 8, kColumnClosingFrames = 10;
constexpr double kColumnPulses = 1.5;

// Half a column, standing on the lower edge of each cell: it shoots up, pulses, and thins out.
void ColumnSheet(Pen& p) {
    const Colour amber = "#ffb84a";
    ShadeField(p, 0, 0, kColumnCellWidth * kColumnCellsInLine, kColumnCellHeight * kColumnLines,
               [&](double x, double y) {
                   // Cells are counted line by line: x = 100, y = 170 lies in frame 12 + 2 = 14.
                   const int frame = int(y / kColumnCellHeight) * kColumnCellsInLine + int(x / kColumnCellWidth);
                   const double across = std::fmod(x, kColumnCellWidth) / kColumnCellWidth * 2 - 1;
                   const double up = 1 - std::fmod(y, kColumnCellHeight) / kColumnCellHeight;
                   // It begins at 1/6 and not at 0, so the division by opened below is defined in
                   // the first frame too.
                   const double opened = std::min(1., (frame + 1.) / kColumnOpeningFrames);
                   const double closed =
                       std::max(0., (frame + 1. - kColumnOpeningFrames - kColumnOpenFrames) / kColumnClosingFrames);
                   // The wave climbs as frame grows and repeats after 8 frames, the length of the
                   // open phase, so that phase can be looped without a jump.
                   const double pulse =
                       std::sin(2 * std::numbers::pi * (up * kColumnPulses - double(frame) / kColumnOpenFrames));
                   const double width =
                       (.62 + .14 * pulse) * std::sqrt(std::max(0., 1 - std::pow(up / opened, 6))) * (1 - closed);
                   // Above the tip, and in the last frame, width is 0; leaving here also avoids
                   // dividing by it.
                   if (width < .01) return Shade{amber, 0};
                   const double core = std::exp(-std::pow(across / width / .3, 2)),
                                body = std::exp(-std::pow(across / width * 1.5, 2));
                   return Shade{Mix(amber, "#ffffff", core), std::min(1., body * .85 + core)};
               });
}

void SightRing(Pen& p) {
    constexpr double kMiddle = 210, kRadius = 200;
    constexpr int kTicks = 72;
    p.Disc(kMiddle, kMiddle, kRadius, {}, 0, {.stroke = kTeal, .strokeWidth = 9, .strokeOpacity = .15});
    p.Disc(kMiddle, kMiddle, kRadius, {}, 0, {.stroke = kTeal, .strokeWidth = 2, .strokeOpacity = .9});
    for (int i = 0; i < kTicks; i++) {
        const double angle = 2 * std::numbers::pi * i / kTicks, u = std::cos(angle), v = std::sin(angle);
        // Ticks stand 5 degrees apart, and every sixth, at each 30 degrees, is longer and thicker.
        const double inner = kRadius - (i % 6 ? 10 : 26);
        p.Line({{kMiddle + inner * u, kMiddle + inner * v}, {kMiddle + kRadius * u, kMiddle + kRadius * v}}, kTeal,
               i % 6 ? 1.5 : 3, .9);
    }
}

// The screen grows dark towards its edges.
void SightShade(Pen& p) {
    ShadeField(p, 0, 0, 160, 90, [](double x, double y) {
        // Clear up to 28 from the middle, then darker until .8 is reached at 76; the corners, at
        // about 92, are at that limit.
        return Shade{"#04101e", std::clamp((std::hypot(x - 80, y - 45) - 28) / 60, 0., .8)};
    });
}

const Pictures columns{
    Picture("column-sheet", kColumnCellWidth* kColumnCellsInLine, kColumnCellHeight* kColumnLines, ColumnSheet)
        .Density(1)
        .Margin(0),
    Picture("column-window", kColumnCellWidth, kColumnCellHeight,
            [](Pen& p) { p.Rect(0, 0, kColumnCellWidth, kColumnCellHeight, "#ffffff"); })
        .Density(1)
        .Margin(0),
    Picture("sight-ring", 420, 420, SightRing).Density(1).Margin(0),
    Picture("sight-shade", 160, 90, SightShade).Density(1).Margin(0),
};

}  // namespace
