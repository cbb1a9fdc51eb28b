/*
 * Drives the FFmpeg libraries to encode drawn pictures as MPEG-4 and to copy a tune's packets,
 * undecoded, into one Matroska file. The constructor opens the encoder, both streams and the file,
 * and writes the header. Each Add then converts a picture, encodes it and lets the sound catch up,
 * with the shared frame's pts as the clock. Finish must come last, as it drains the encoder and
 * writes the trailer.
 */
#include "film/Film.h"

#include <algorithm>
#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

struct Film::Writer {
    AVFormatContext *file = nullptr, *tune = nullptr;
    AVCodecContext* encoder = nullptr;
    SwsContext* colours = nullptr;
    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    AVStream *pictures = nullptr, *sound = nullptr;

    ~Writer() {
        sws_freeContext(colours);
        av_packet_free(&packet);
        av_frame_free(&frame);
        avcodec_free_context(&encoder);
        avformat_close_input(&tune);
        // The output's handle hangs on file, so it has to be closed before the context is freed.
        if (file) avio_closep(&file->pb);
        avformat_free_context(file);
    }
    // A null frame brings out what the encoder still holds.
    void Encode(const AVFrame* picture) {
        Check(avcodec_send_frame(encoder, picture));
        while (avcodec_receive_packet(encoder, packet) == 0) {
            av_packet_rescale_ts(packet, encoder->time_base, pictures->time_base);
            packet->stream_index = pictures->index;
            Check(av_interleaved_write_frame(file, packet));
        }
    }
    // The tune's packets up to the present picture.
    void FollowWithSound() {
        const AVStream* from = tune->streams[0];
        // The times are compared before a packet is read, so none is taken and dropped once heard
        // has caught up. At 25 pictures a second, pts 1 lets sound in up to 0.04 s.
        while (av_compare_ts(heard, from->time_base, frame->pts, encoder->time_base) < 0 &&
               av_read_frame(tune, packet) == 0) {
            // Missing or negative times become 0; FFmpeg marks a missing one with the lowest
            // int64.
            packet->pts = packet->dts = std::max<int64_t>(packet->pts, 0);
            heard = packet->pts + packet->duration;
            av_packet_rescale_ts(packet, from->time_base, sound->time_base);
            packet->stream_index = sound->index;
            Check(av_interleaved_write_frame(file, packet));
        }
    }
    int64_t heard = 0;
    static void Check(int result) {
        if (result < 0) throw std::runtime_error("a film can't be written");
    }
};

Film::Film(const std::filesystem::path& path, int width, int height, int picturesPerSecond,
           const std::filesystem::path& tune)
    : writer(std::make_unique<Writer>()) {
    Writer& w = *writer;
    Writer::Check(avformat_alloc_output_context2(&w.file, nullptr, "matroska", path.c_str()));
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    if (!codec) throw std::runtime_error("no encoder for films");
    w.encoder = avcodec_alloc_context3(codec);
    w.encoder->width = width;
    w.encoder->height = height;
    w.encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    w.encoder->time_base = {1, picturesPerSecond};
    w.encoder->gop_size = 2 * picturesPerSecond;
    w.encoder->bit_rate = 1'200'000;
    // Matroska keeps the codec's setup data in its header, so this has to be set before the
    // encoder is opened.
    w.encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    Writer::Check(avcodec_open2(w.encoder, codec, nullptr));
    w.pictures = avformat_new_stream(w.file, nullptr);
    Writer::Check(avcodec_parameters_from_context(w.pictures->codecpar, w.encoder));
    w.pictures->time_base = w.encoder->time_base;

    Writer::Check(avformat_open_input(&w.tune, tune.c_str(), nullptr, nullptr));
    Writer::Check(avformat_find_stream_info(w.tune, nullptr));
    w.sound = avformat_new_stream(w.file, nullptr);
    Writer::Check(avcodec_parameters_copy(w.sound->codecpar, w.tune->streams[0]->codecpar));
    // A tag from the tune's container may mean nothing to Matroska; 0 lets the muxer choose.
    w.sound->codecpar->codec_tag = 0;

    Writer::Check(avio_open(&w.file->pb, path.c_str(), AVIO_FLAG_WRITE));
    // Writing the header may change the streams' time bases, hence the rescaling of each packet.
    Writer::Check(avformat_write_header(w.file, nullptr));
    w.colours = sws_getContext(width, height, AV_PIX_FMT_BGRA, width, height, AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr,
                               nullptr, nullptr);
    w.frame->width = width;
    w.frame->height = height;
    w.frame->format = AV_PIX_FMT_YUV420P;
    w.frame->pts = 0;
    Writer::Check(av_frame_get_buffer(w.frame, 0));
}

Film::~Film() = default;

void Film::Add(cairo_surface_t* picture) {
    Writer& w = *writer;
    cairo_surface_flush(picture);
    const uint8_t* rows = cairo_image_surface_get_data(picture);
    const int stride = cairo_image_surface_get_stride(picture);
    // The encoder may still hold the buffer of the last picture; in that case the frame gets a new
    // one here.
    Writer::Check(av_frame_make_writable(w.frame));
    sws_scale(w.colours, &rows, &stride, 0, w.frame->height, w.frame->data, w.frame->linesize);
    w.Encode(w.frame);
    w.frame->pts++;
    w.FollowWithSound();
}

void Film::Finish() {
    Writer& w = *writer;
    w.Encode(nullptr);
    Writer::Check(av_write_trailer(w.file));
}
