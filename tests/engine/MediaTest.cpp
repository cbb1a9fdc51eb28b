/*
 * Plays sounds and videos which the tests make themselves, and checks how they move on, end and
 * fail. The fixture writes small files into a temporary folder and points Assets at it, then puts
 * the former folder back. Most sound tests move time by hand through Audio::Update; those that
 * need the mixed samples let SDL write them to a file and read that after Audio::Close. The SDL
 * variables are shared by the whole process, so each test that sets them removes them again.
 */
#include <filesystem>

#include <SDL_log.h>
#include <SDL_stdinc.h>
#include <gtest/gtest.h>
#include <turbojpeg.h>

#include "engine/media/Audio.h"
#include "engine/media/Video.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"

namespace {

// Copies the number as it lies in memory. WAV fields are little-endian, so this suits
// little-endian machines, and the type given by the caller decides how many bytes the header gets.
template <class Number>
std::string Bytes(Number number) {
    return {reinterpret_cast<const char*>(&number), sizeof number};
}

// Half a second of a sound in one ear.
std::string Wave() {
    // 8000 bytes are 4000 samples of 16 bits, which at 8000 a second last 0.5 s. Every sample is
    // 0x2020, a steady level well above zero, so any sudden stop shows as one large step.
    const std::string samples(8000, '\x20');
    return "RIFF" + Bytes(uint32_t(36 + samples.size())) + "WAVEfmt " + Bytes(uint32_t{16}) + Bytes(uint16_t{1}) +
           Bytes(uint16_t{1}) + Bytes(uint32_t{8000}) + Bytes(uint32_t{16000}) + Bytes(uint16_t{2}) +
           Bytes(uint16_t{16}) + "data" + Bytes(uint32_t(samples.size())) + samples;
}

// Ten pictures a second, each a little brighter.
std::string Pictures(int count) {
    // At 16 by 8 a picture has 128 bytes of brightness, then two colour planes of 8 by 4 whose
    // 0x80 means no colour. Five pictures have the brightness 0, 20, 40, 60 and 80.
    std::string video = "YUV4MPEG2 W16 H8 F10:1 C420jpeg\n";
    for (int picture = 0; picture < count; ++picture)
        video += "FRAME\n" + std::string(16 * 8, static_cast<char>(20 * picture)) + std::string(2 * 8 * 4, '\x80');
    return video;
}

// A picture of one grey.
std::string Jpeg(int width, int height) {
    const std::vector<uint8_t> pixels(size_t{3} * width * height, 128);
    const tjhandle writer = tjInitCompress();
    // Starting from null lets TurboJPEG allocate the buffer, which therefore goes back through
    // tjFree once it has been copied.
    uint8_t* made = nullptr;
    unsigned long size = 0;
    tjCompress2(writer, pixels.data(), width, 0, height, TJPF_RGB, &made, &size, TJSAMP_420, 90, 0);
    const std::string jpeg(reinterpret_cast<char*>(made), size);
    tjFree(made);
    tjDestroy(writer);
    return jpeg;
}

class Media : public testing::Test {
protected:
    Media() {
        Files::Write(folder / "sounds/beep.wav", Wave());
        Files::Write(folder / "sounds/broken.wav", "RIFF");
        Files::Write(folder / "Video/short.y4m", Pictures(5));
        Files::Write(folder / "Video/broken.mp4", "no video");
        Assets::SetFolders(assets, folder);
    }
    ~Media() override {
        // Sounds are closed before the folder with their files is removed.
        Audio::Close();
        Assets::SetFolders(assets, art);
        std::filesystem::remove_all(folder);
    }

    // These are set before the constructor's body runs, so they keep the folders as they were
    // before SetFolders.
    const std::filesystem::path assets = Assets::Folder(), art = Assets::ArtFolder();
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "fleet-media";
};

TEST_F(Media, ClipsEndAsTheFramesPass) {
    const auto clip = Audio::Clip("beep");
    ASSERT_TRUE(clip);
    EXPECT_NEAR(clip->Seconds(), 0.5f, 0.01f);
    AudioChannel& channel = Audio::Effect(299);
    channel.SetClip(clip);
    channel.SetVolume(5);
    EXPECT_EQ(channel.Volume(), 1);
    channel.Play();
    for (int frame = 0; frame < 4; ++frame) Audio::Update(0.1f);
    // Giving a channel the clip it already has does not start it over. Four updates of 0.1 s leave
    // it at 0.3 s because the first one after Play takes no time off the clip.
    channel.SetClip(clip);
    EXPECT_TRUE(channel.Playing());
    EXPECT_NEAR(channel.Position(), 0.3f, 0.001f);
    channel.Pause();
    Audio::Update(10);
    EXPECT_GT(channel.Position(), 0);
    channel.Resume();
    // 0.3 s played and 0.3 s more pass the end at 0.5 s, and the position returns to 0.
    Audio::Update(0.3f);
    EXPECT_FALSE(channel.Playing());
    EXPECT_EQ(channel.Position(), 0);

    channel.SetLoop(true);
    channel.Play();
    Audio::Update(0);
    // Twenty rounds and 0.2 s in a single update must not end a loop.
    Audio::Update(10.2f);
    EXPECT_TRUE(channel.Playing());
    channel.SetClip(nullptr);
    EXPECT_FALSE(channel.Playing());
}

TEST_F(Media, AMissingSoundIsSilence) {
    // The last name leads back to an existing file, but by a path out of the sounds folder, and
    // stays silent too.
    for (const char* name : {"missing", "broken", "../sounds/beep"}) {
        Audio::Music().SetClip(Audio::Clip(name));
        Audio::Music().Play();
        EXPECT_FALSE(Audio::Music().Playing()) << name;
    }
}

// Newer versions of SDL don't notice a variable that is set past them.
TEST_F(Media, TheMixerPlaysIntoADummy) {
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    // Closing after the variable is set makes the next use open the device anew, with this driver.
    Audio::Close();
    for (int index = 0; index < Audio::kEffectCount; ++index) {
        Audio::Effect(index).SetClip(Audio::Clip("beep"));
        Audio::Effect(index).SetLoop(index % 2 == 0);
        Audio::Effect(index).Play();
    }
    for (int frame = 0; frame < 10; ++frame) Audio::Update(0.1f);
    EXPECT_TRUE(Audio::Effect(0).Playing());
    EXPECT_FALSE(Audio::Effect(1).Playing());
    Audio::Close();
    unsetenv("SDL_AUDIODRIVER");
}

// A wave that is cut off in the middle clicks.
TEST_F(Media, ASoundFadesOutInSmallSteps) {
    const std::filesystem::path heard = folder / "heard.raw";
    const auto played = [&] { return std::filesystem::file_size(heard); };
    const auto waitFor = [&](size_t seconds) {
        // Waits by what has been recorded, not by the clock: a second is 44100 frames of two
        // samples of two bytes, 176400 bytes. The end is fixed once, when the wait begins.
        for (const size_t end = played() + seconds * 44'100 * 2 * sizeof(int16_t); played() < end;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);
    Audio::Close();
    AudioChannel& channel = Audio::Effect(0);
    channel.SetClip(Audio::Clip("beep"));
    channel.SetLoop(true);
    channel.Play();
    Audio::Update(0.1f);
    waitFor(1);
    AudioChannel& endsAsItBegins = Audio::Effect(1);
    endsAsItBegins.SetClip(Audio::Clip("beep"));
    endsAsItBegins.SetLoop(true);
    endsAsItBegins.Play();
    Audio::Update(0);
    // A fade asked for right after the start must be as smooth as that of a sound long under way.
    endsAsItBegins.FadeOut();
    channel.FadeOut();
    waitFor(1);
    Audio::Close();
    for (const char* name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE"}) unsetenv(name);

    const std::string bytes = Files::Read(heard).value();
    std::vector<int16_t> samples(bytes.size() / sizeof(int16_t));
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(int16_t));
    EXPECT_TRUE(std::all_of(samples.end() - 1000, samples.end(), [](int16_t sample) { return sample == 0; }));
    int jump = 0;
    // The samples of both ears alternate, so the one before in the same ear is two back. The sound
    // is positive throughout, so its fading shows as falls; a plain cut would fall by the whole
    // peak at once.
    for (size_t i = samples.size() / 2; i < samples.size(); ++i) jump = std::max(jump, samples[i - 2] - samples[i]);
    // Without any fall the fade would lie outside the half looked at, and the limit below would
    // prove nothing.
    EXPECT_GT(jump, 0);
    EXPECT_LT(jump, std::ranges::max(samples) / 4);
}

TEST_F(Media, MusicGoesRoundWithoutAGap) {
    const std::filesystem::path heard = folder / "heard.raw";
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    SDL_setenv("SDL_DISKAUDIODELAY", "0", 1);                                            // as fast as it can
    SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);  // It warns of its own driver.
    // Bell_1 is taken from the real art folder, so the fixture's setting is undone here.
    Assets::SetFolders(assets, art);
    Audio::Close();
    AudioChannel& music = Audio::Music();
    music.SetClip(Audio::Clip("Bell_1"));
    music.SetLoop(true);
    music.Play();
    // Rounded to whole frames before doubling, so that a round ends on the same ear as it began.
    const auto round = static_cast<size_t>(std::lround(music.Clip()->Seconds() * 44100)) * 2;
    Audio::Update(0.1f);
    const size_t silence = std::filesystem::file_size(heard);  // A busy machine may take long to open the tune.
    while (std::filesystem::file_size(heard) < silence + 4 * round * sizeof(int16_t))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Audio::Close();
    for (const char* name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE", "SDL_DISKAUDIODELAY"}) unsetenv(name);

    const std::string bytes = Files::Read(heard).value();
    std::vector<int16_t> samples(bytes.size() / sizeof(int16_t));
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(int16_t));
    const auto start = std::ranges::find_if(samples, [](int16_t sample) { return sample != 0; });
    // Silence before the tune is skipped. Rounds one and two are compared with rounds two and
    // three, which is why more than three had to be recorded.
    EXPECT_TRUE(std::equal(start, start + static_cast<long>(2 * round), start + static_cast<long>(round)));
}

TEST_F(Media, VideosShowTheirPicturesInTimeAndReportTheirEnd) {
    Video video;
    int ends = 0;
    video.onEnd = [&] { ++ends; };
    ASSERT_TRUE(video.Open("Video/short"));
    for (int round = 1; round <= 2; ++round) {
        video.StepForward();
        EXPECT_EQ(video.Picture().size(), 16u * 8 * 4);
        const int first = video.PictureNumber();
        const uint8_t dark = video.Picture()[0];
        video.Play();
        // 4 times 0.09 s is 0.36 s, three pictures further at ten a second. Another four make 0.72
        // s, past the 0.5 s of the whole video.
        for (int frame = 0; frame < 4; ++frame) video.Advance(0.09f);
        EXPECT_EQ(video.PictureNumber(), first + 3);
        EXPECT_GT(video.Picture()[0], dark);
        EXPECT_TRUE(video.Playing());
        for (int frame = 0; frame < 4; ++frame) video.Advance(0.09f);
        EXPECT_FALSE(video.Playing());
        EXPECT_EQ(ends, round);
        video.Stop();
    }
    for (const char* name : {"Video/missing", "Video/broken"}) {
        ends = 0;
        EXPECT_FALSE(video.Open(name));
        video.Play();
        video.Advance(0.1f);
        // A video that could not be opened still reports one end once it is played, so whoever
        // waits for it goes on.
        EXPECT_EQ(ends, 1) << name;
    }
}

TEST_F(Media, PicturesKeepTheSizeWithWhichTheirVideoBegan) {
    // Motion JPEG is simply one JPEG after another, so the second picture can be larger than the
    // first.
    Files::Write(folder / "Video/growing.mjpeg", Jpeg(16, 8) + Jpeg(64, 32));
    Video video;
    ASSERT_TRUE(video.Open("Video/growing"));
    for (int number = 1; number <= 2; ++number) {
        video.StepForward();
        EXPECT_EQ(video.PictureNumber(), number);
        EXPECT_EQ(video.Picture().size(), 16u * 8 * 4);
        EXPECT_EQ(video.Width(), 16);
    }
}

}  // namespace
