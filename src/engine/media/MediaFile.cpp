/*
 * Demuxes and decodes one stream of a file with FFmpeg. A Stream opens the file, picks the best
 * stream of the wanted type and decodes it frame by frame into one reused frame. ReadSound drains
 * a temporary Stream through a resampler, while a MediaFile keeps its Stream for life: Next
 * decodes a picture and Copy converts that same frame to RGBA, so Copy needs a Next that returned
 * true before it. A file that can't be opened throws nothing; it shows as a stream index of -1.
 */
#include "engine/media/MediaFile.h"

#include <memory>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace {

constexpr int kStereoChannels = 2;
constexpr int kBytesPerPixel = 4;
constexpr double kUsualPictureSeconds = 1.0 / 30;

// FFmpeg's free functions take the address of a pointer and set it to null. A unique_ptr passes
// the pointer itself, so this deleter hands on the address of its own copy.
template <auto Free>
struct FreeWith {
    template <class T>
    void operator()(T* pointer) const {
        Free(&pointer);
    }
};

}  // namespace

// One stream of a file and its decoder.
struct MediaFile::Stream {
    std::unique_ptr<AVFormatContext, FreeWith<avformat_close_input>> file;
    std::unique_ptr<AVCodecContext, FreeWith<avcodec_free_context>> decoder;
    std::unique_ptr<AVPacket, FreeWith<av_packet_free>> packet{av_packet_alloc()};
    std::unique_ptr<AVFrame, FreeWith<av_frame_free>> frame{av_frame_alloc()};
    // sws_freeContext takes the plain pointer, not its address, so FreeWith doesn't fit here.
    std::unique_ptr<SwsContext, decltype(&sws_freeContext)> scaler{nullptr, &sws_freeContext};
    // Stays -1 until the decoder is open, so 0 or more means that both file and decoder can be
    // used.
    int index = -1;
    // In seconds from the start of the stream: when the present picture is due and when its time
    // is over.
    double time = 0, end = 0;

    Stream(const std::filesystem::path& path, AVMediaType type) {
        av_log_set_level(AV_LOG_FATAL);
        AVFormatContext* opened = nullptr;
        // The "file:" prefix keeps FFmpeg from taking a colon in the path for the end of a
        // protocol name.
        if (avformat_open_input(&opened, ("file:" + path.string()).c_str(), nullptr, nullptr) != 0) return;
        file.reset(opened);
        if (avformat_find_stream_info(opened, nullptr) < 0) return;
        const AVCodec* codec = nullptr;
        const int found = av_find_best_stream(opened, type, -1, -1, &codec, 0);
        if (found < 0) return;
        decoder.reset(avcodec_alloc_context3(codec));
        if (avcodec_parameters_to_context(decoder.get(), Source(found).codecpar) >= 0 &&
            avcodec_open2(decoder.get(), codec, nullptr) >= 0)
            index = found;
    }

    const AVStream& Source(int number) const { return *file->streams[number]; }

    // Decodes the next piece into `frame`; false at the end and where the file is broken.
    bool Next() {
        if (index < 0) return false;
        for (;;) {
            // One packet can give several frames or none, so the decoder is emptied first and fed
            // only when it answers EAGAIN.
            const int got = avcodec_receive_frame(decoder.get(), frame.get());
            if (got == 0) return true;
            if (got != AVERROR(EAGAIN)) return false;
            const int read = av_read_frame(file.get(), packet.get());
            // A read error counts as the end of the file. After the null packet the decoder gives
            // its remaining frames and then AVERROR_EOF, which ends the loop above.
            if (read < 0) {
                avcodec_send_packet(decoder.get(), nullptr);  // brings out what the decoder still holds
                continue;
            }
            if (packet->stream_index == index) avcodec_send_packet(decoder.get(), packet.get());
            // Packets of other streams hold memory too, so this runs whether or not the packet was
            // sent.
            av_packet_unref(packet.get());
        }
    }
};

std::vector<int16_t> MediaFile::ReadSound(const std::filesystem::path& path) {
    std::vector<int16_t> samples;
    Stream stream(path, AVMEDIA_TYPE_AUDIO);
    if (stream.index < 0) return samples;

    AVCodecContext& decoder = *stream.decoder;
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    SwrContext* made = nullptr;
    // Whatever the file holds comes out as interleaved 16-bit stereo at kSoundFrequency, the form
    // that AudioClip expects.
    swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_S16, kSoundFrequency, &decoder.ch_layout, decoder.sample_fmt,
                        decoder.sample_rate, 0, nullptr);
    const std::unique_ptr<SwrContext, FreeWith<swr_free>> converter(made);
    if (!made || swr_init(made) < 0) return samples;

    // Makes room for the most the converter could give, then cuts back to what it gave. With room
    // for 960 pairs and 940 converted, the vector grows by 1,920 values and ends 1,880 longer. A
    // null frame asks for what the converter still holds.
    const auto append = [&](const AVFrame* frame) {
        const uint8_t** input = frame ? const_cast<const uint8_t**>(frame->extended_data) : nullptr;
        const int count = frame ? frame->nb_samples : 0;
        const size_t before = samples.size();
        const int most = std::max(swr_get_out_samples(made, count), 0);
        samples.resize(before + static_cast<size_t>(most) * kStereoChannels);
        auto* output = reinterpret_cast<uint8_t*>(samples.data() + before);
        const int converted = most > 0 ? swr_convert(made, &output, most, input, count) : 0;
        samples.resize(before + static_cast<size_t>(std::max(converted, 0)) * kStereoChannels);
    };
    while (stream.Next()) append(stream.frame.get());
    // Resampling holds back a few samples between calls; without this the end of the sound would
    // be lost.
    append(nullptr);
    return samples;
}

float MediaFile::SoundSeconds(const std::filesystem::path& path) {
    av_log_set_level(AV_LOG_FATAL);
    AVFormatContext* opened = nullptr;
    // Naming the format of the game's own sounds spares the test of all others.
    const AVInputFormat* format = path.extension() == ".ogg" ? av_find_input_format("ogg") : nullptr;
    if (avformat_open_input(&opened, ("file:" + path.string()).c_str(), format, nullptr) != 0) return 0;
    const std::unique_ptr<AVFormatContext, FreeWith<avformat_close_input>> file(opened);
    // An unknown duration is AV_NOPTS_VALUE, a negative number, so it ends here as 0 as well.
    if (opened->nb_streams == 0 || opened->streams[0]->duration <= 0) return 0;
    const AVStream& sound = *opened->streams[0];
    // The duration counts ticks of the time base: 132,300 ticks of 1/44,100 second are 3 seconds.
    return static_cast<float>(static_cast<double>(sound.duration) * av_q2d(sound.time_base));
}

MediaFile::MediaFile(const std::filesystem::path& path) : stream(std::make_unique<Stream>(path, AVMEDIA_TYPE_VIDEO)) {}
MediaFile::~MediaFile() = default;

bool MediaFile::HasPictures() const { return Width() > 0 && Height() > 0; }
int MediaFile::Width() const { return stream->index < 0 ? 0 : stream->Source(stream->index).codecpar->width; }
int MediaFile::Height() const { return stream->index < 0 ? 0 : stream->Source(stream->index).codecpar->height; }
double MediaFile::Time() const { return stream->time; }
double MediaFile::End() const { return stream->end; }

bool MediaFile::Next() {
    if (!stream->Next()) return false;
    const AVStream& source = stream->Source(stream->index);
    const AVFrame& frame = *stream->frame;
    // A rate of 25/1 gives 0.04 seconds a picture; a file that names no rate gets 1/30.
    const double usual = source.avg_frame_rate.num > 0 ? 1 / av_q2d(source.avg_frame_rate) : kUsualPictureSeconds;
    // Some streams don't begin at 0. With a time base of 1/12,800, a start of 1,024 and a
    // timestamp of 1,536, the picture is due at 512 / 12,800 = 0.04 seconds.
    const int64_t start = source.start_time == AV_NOPTS_VALUE ? 0 : source.start_time;
    // Pictures without a time of their own follow each other.
    stream->time = frame.best_effort_timestamp == AV_NOPTS_VALUE
                       ? stream->end
                       : static_cast<double>(frame.best_effort_timestamp - start) * av_q2d(source.time_base);
    stream->end = stream->time + usual;
    return true;
}

void MediaFile::Copy(std::vector<uint8_t>& pixels) const {
    const AVFrame& frame = *stream->frame;
    // Both sides have the size of the file: a stream that changes its size midway is scaled back to it.
    SwsContext* scaler = sws_getCachedContext(stream->scaler.release(), frame.width, frame.height,
                                              static_cast<AVPixelFormat>(frame.format), Width(), Height(),
                                              AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    // sws_getCachedContext returns the old context if it still fits, or else frees it and makes
    // another. That is why the pointer was released before the call and is taken back here.
    stream->scaler.reset(scaler);
    if (!scaler) return;
    // Rows follow each other without padding: 1280 by 720 pixels take 3,686,400 bytes.
    pixels.resize(static_cast<size_t>(Width()) * static_cast<size_t>(Height()) * kBytesPerPixel);
    uint8_t* rows[] = {pixels.data()};
    const int lengths[] = {Width() * kBytesPerPixel};
    sws_scale(scaler, frame.data, frame.linesize, 0, frame.height, rows, lengths);
}

// Leaves no picture decoded: Next has to follow before Copy.
void MediaFile::Rewind() {
    if (stream->index < 0) return;
    av_seek_frame(stream->file.get(), -1, 0, AVSEEK_FLAG_BACKWARD);
    // Drops frames from the old place and ends the drained state, in which the decoder would take
    // no more packets.
    avcodec_flush_buffers(stream->decoder.get());
    stream->time = stream->end = 0;
}
