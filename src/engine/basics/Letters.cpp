/*
 * Converts between UTF-8 and single code points by way of GLib.
 */
#include "engine/basics/Letters.h"

#include <glib.h>

std::u32string ToLetters(std::string_view text) {
    // The fast conversion below doesn't check its input, so bad bytes must be stopped here.
    if (!g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr)) return {};
    glong count = 0;
    gunichar* letters = g_utf8_to_ucs4_fast(text.data(), static_cast<glong>(text.size()), &count);
    std::u32string result(letters, letters + count);
    g_free(letters);
    return result;
}

std::string ToText(std::u32string_view letters) {
    std::string text;
    for (const char32_t letter : letters) {
        // GLib writes up to six bytes and no terminator.
        char bytes[6];
        text.append(bytes, static_cast<size_t>(g_unichar_to_utf8(letter, bytes)));
    }
    return text;
}
