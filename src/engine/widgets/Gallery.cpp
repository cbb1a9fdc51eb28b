/*
 * Shows one page at a time, turned by keys or by the Turn operation, and lets a label type itself
 * out.
 */
#include "engine/widgets/Gallery.h"

#include "engine/widgets/Input.h"

template struct Registered<Gallery>;

constexpr float kLetterSeconds = 0.03f;

void Gallery::OnStart() {
    Turn(0);
    if (spoken) StartRoutine(&Gallery::CoSpeak);
}

void Gallery::Turn(int to) {
    // Wraps at both ends and needs at least one page: of 5 pages, -1 gives 4 and 5 gives 0.
    open = (to + page.Count()) % page.Count();
    for (int index = 0; index < page.Count(); ++index) page[static_cast<size_t>(index)]->SetActive(index == open);
    // Control lets a button up when it is disabled, so it is pressed again at each turn.
    if (held && held->Shown()) held->OnPointerDown({});
    if (typing && typing->Shown()) typing->Focus();
}

void Gallery::OnFrame() {
    if (Input::KeyPressed("Right")) Turn(open + 1);
    if (Input::KeyPressed("Left")) Turn(open - 1);
    for (int number = 1; number <= page.Count(); ++number)
        if (Input::KeyPressed(std::to_string(number))) Turn(number - 1);
}

Routine Gallery::CoSpeak() {
    for (spoken->shown = 0; spoken->shown < spoken->LetterCount(); ++spoken->shown) co_await Seconds{kLetterSeconds};
    spoken->shown = -1;
}
