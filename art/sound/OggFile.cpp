/*
 * Encodes a sound with libvorbis and packs it into one Ogg stream on disk. Samples become blocks,
 * blocks packets and packets pages, and a page is written as soon as it is full. Headers have to
 * come first, and an empty write has to close the sound.
 */
#include "sound/OggFile.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

void WriteOgg(const std::filesystem::path& file, const Channels& sound, float quality) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, static_cast<long>(sound.size()), kSampleRate, quality) != 0)
        throw std::runtime_error("no Vorbis encoder");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_block block;
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::ofstream out(file, std::ios::binary);
    ogg_page page;
    auto write = [&] {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    };
    ogg_packet first, notes, books, packet;
    vorbis_analysis_headerout(&state, &comment, &first, &notes, &books);
    // Flushing puts the headers on pages of their own, since Vorbis wants the audio to begin on a
    // fresh page.
    for (ogg_packet* header : {&first, &notes, &books}) ogg_stream_packetin(&stream, header);
    while (ogg_stream_flush(&stream, &page)) write();

    constexpr size_t kChunk = 4096;
    // The first channel sets the length for all, so none may be shorter.
    const size_t length = sound[0].size();
    for (size_t at = 0;; at += kChunk) {
        const size_t count = at < length ? std::min(kChunk, length - at) : 0;
        if (count > 0) {
            float** buffers = vorbis_analysis_buffer(&state, static_cast<int>(count));
            for (size_t i = 0; i < sound.size(); ++i) std::copy_n(sound[i].begin() + at, count, buffers[i]);
        }
        // A count of 0 ends the sound and lets the encoder release what it held back: 5000 samples
        // go in as 4096, 904 and 0.
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write();
            }
        }
        if (count == 0) break;
    }
    while (ogg_stream_flush(&stream, &page)) write();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    // A stream stays failed once it has failed, so this also catches a file that did not open.
    if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}
