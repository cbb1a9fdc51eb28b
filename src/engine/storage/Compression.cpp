/*
 * Packs and unpacks gzip data in memory with zlib. Both directions share RunZlib, which calls the
 * given step until the stream ends and gathers the output in pieces. Each caller sets up its
 * stream before that and ends it afterwards, whether the run succeeded or not.
 */
#include "engine/storage/Compression.h"

#define ZLIB_CONST
#include <zlib.h>

namespace {

// The 16 on top of the window size makes zlib write and expect a gzip header and trailer instead
// of its own.
constexpr int kGzipWindowBits = MAX_WBITS + 16, kGzipMemoryLevel = 8;

// Runs deflate or inflate until the stream ends. The result grows piece by piece, whatever the caller expects.
template <class Step>
std::optional<std::string> RunZlib(z_stream& stream, std::string_view input, size_t most, Step step) {
    stream.next_in = reinterpret_cast<const Bytef*>(input.data());
    stream.avail_in = static_cast<uInt>(input.size());
    std::string output;
    for (int status = Z_OK; status != Z_STREAM_END;) {
        char piece[4096];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        status = step();
        output.append(piece, sizeof piece - stream.avail_out);
        // Input that is cut short ends here as well: inflate reports an error once it can't go on.
        // The size is checked after every piece, so a small input that unpacks to a huge one stops
        // at most 4096 bytes past the limit.
        if ((status != Z_OK && status != Z_STREAM_END) || output.size() > most) return {};
    }
    return output;
}

}  // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindowBits, kGzipMemoryLevel, Z_DEFAULT_STRATEGY);
    const auto packed = RunZlib(stream, bytes, SIZE_MAX, [&] { return deflate(&stream, Z_FINISH); });
    deflateEnd(&stream);
    return packed.value_or("");
}

std::optional<std::string> Gunzip(std::string_view packed, size_t most) {
    z_stream stream{};
    inflateInit2(&stream, kGzipWindowBits);
    auto bytes = RunZlib(stream, packed, most, [&] { return inflate(&stream, Z_NO_FLUSH); });
    inflateEnd(&stream);
    return bytes;
}
