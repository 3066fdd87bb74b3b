/*
 * Decodes a film's video stream on a thread of its own and hands out the picture that is due. Open
 * sets up a Reader on the caller's thread, and the Film constructor then starts Run, which passes
 * frames through Put into `ready`. At moves due pictures from there to `shown`, and those it
 * replaces go to `used`, from where Put takes their pixel buffers again. The mutex guards `ready`,
 * `used`, `wanted` and `ends`; the decoding thread never touches `shown`, so its image can be read
 * without the lock.
 */
#include "platform/video/Film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/base/Log.h"

namespace platform {

namespace {

constexpr size_t kAhead = 4;
constexpr int kMostPixels = 4096 * 4096;

// Turns a library function that takes a pointer to a pointer into a deleter for unique_ptr. The
// function nulls just the parameter here.
template <auto free>
struct Free {
    template <class T>
    void operator()(T* what) const {
        free(&what);
    }
};

struct Picture {
    Image image;
    double due = 0;  // seconds after the start of the first run
};

// A file in memory as the library reads it.
class MemoryFile {
public:
    explicit MemoryFile(AssetRef<TextAsset> file) : file(std::move(file)) {
        constexpr int kBuffer = 32 * 1024;
        // The 0 makes it read-only. The callbacks get `this`, so the object must stay where it is,
        // hence no copying.
        io = avio_alloc_context(static_cast<uint8_t*>(av_malloc(kBuffer)), kBuffer, 0, this, Read, nullptr, Seek);
    }
    ~MemoryFile() {
        // The library may have replaced the buffer, so the one it holds now is freed, not the one
        // from the constructor. Freeing the context would leave it behind.
        av_freep(&io->buffer);
        avio_context_free(&io);
    }
    MemoryFile(const MemoryFile&) = delete;

    AVIOContext* io;

private:
    static int Read(void* self, uint8_t* into, int most) {
        // The names bind to the members in the order of their declaration, so a new or moved
        // member has to be matched here and in Seek.
        auto& [io, file, at] = *static_cast<MemoryFile*>(self);
        // copy takes what is left when less than `most` remains and throws if `at` lies behind the
        // end, which Seek rules out. Nothing left means the end of the file.
        const size_t count = file->text.copy(reinterpret_cast<char*>(into), size_t(most), size_t(at));
        at += int64_t(count);
        return count ? int(count) : AVERROR_EOF;
    }
    static int64_t Seek(void* self, int64_t offset, int whence) {
        auto& [io, file, at] = *static_cast<MemoryFile*>(self);
        const int64_t size = int64_t(file->text.size());
        // A question for the length, which must not move the position.
        if (whence & AVSEEK_SIZE) return size;
        // With 100 bytes and `at` 40, an offset of 10 from SEEK_CUR gives 50. The end itself, 100,
        // is allowed: the next Read then reports the end.
        const int64_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : size;
        if (from + offset < 0 || from + offset > size) return AVERROR(EINVAL);
        return at = from + offset;
    }

    const AssetRef<TextAsset> file;
    int64_t at = 0;
};

}  // namespace

struct Film::Reader {
    // Declared before `file`, so it is destroyed after it: the format context may use its `io`
    // until it is closed.
    std::unique_ptr<MemoryFile> memory;  // none when it is read from the disk
    std::unique_ptr<AVFormatContext, Free<avformat_close_input>> file;
    std::unique_ptr<AVCodecContext, Free<avcodec_free_context>> codec;
    std::unique_ptr<AVPacket, Free<av_packet_free>> packet{av_packet_alloc()};
    std::unique_ptr<AVFrame, Free<av_frame_free>> frame{av_frame_alloc()};
    SwsContext* scaler = nullptr;
    int stream = -1;
    // `unit` is the seconds in one tick of the stream's stamps. `lastsEach` holds until the stream
    // names a frame rate.
    double unit = 0, seconds = 0, lastsEach = 1. / 25;

    std::thread thread;
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Picture> ready, used;  // the used ones lend their pixels to later ones
    Picture shown;
    int width = 0, height = 0;
    double wanted = 0;
    bool ends = false;

    // Sets `ends` under the lock, so that Put can't miss it between its check and its wait. The
    // thread has to be joined before anything is freed, as Run uses the codec, the file and the
    // scaler. After a failed Open there is no thread to join.
    ~Reader() {
        {
            std::lock_guard lock(mutex);
            ends = true;
        }
        changed.notify_all();
        if (thread.joinable()) thread.join();
        sws_freeContext(scaler);
    }

    bool Open(const std::string& path) {
        av_log_set_level(AV_LOG_QUIET);  // what is wrong is said here, once
        // Files on disk leave this null, and the library makes the context. For one in memory it
        // must exist beforehand to carry `pb`.
        AVFormatContext* opened = memory ? avformat_alloc_context() : nullptr;
        if (memory) opened->pb = memory->io;
        // On failure the library frees the context itself, so `file` takes it over only
        // afterwards. The prefix keeps a colon in the path from being read as a protocol.
        if (avformat_open_input(&opened, ("file:" + path).c_str(), nullptr, nullptr) < 0) return false;
        file.reset(opened);
        if (avformat_find_stream_info(opened, nullptr) < 0) return false;
        const AVCodec* decoder = nullptr;
        stream = av_find_best_stream(opened, AVMEDIA_TYPE_VIDEO, -1, -1, &decoder, 0);
        if (stream < 0 || !decoder) return false;
        const AVStream& from = *opened->streams[stream];
        codec.reset(avcodec_alloc_context3(decoder));
        if (avcodec_parameters_to_context(codec.get(), from.codecpar) < 0) return false;
        // Dividing avoids an overflow of width times height: at a height of 1080 the widest
        // allowed is 15534. The checks for zero must come first.
        if (codec->width <= 0 || codec->height <= 0 || codec->width > kMostPixels / codec->height) return false;
        width = codec->width;
        height = codec->height;
        codec->thread_count = 2;
        if (avcodec_open2(codec.get(), decoder, nullptr) < 0) return false;
        unit = av_q2d(from.time_base);
        if (from.avg_frame_rate.num > 0) lastsEach = 1 / av_q2d(from.avg_frame_rate);
        // Stream time is in its own ticks, the container's in AV_TIME_BASE units: 900000 ticks of
        // 1/90000 are 10 seconds. Run adds this length at each restart, so it must be above zero.
        seconds = from.duration > 0 ? double(from.duration) * unit : double(opened->duration) / AV_TIME_BASE;
        return seconds > 0;
    }

    void Run() {
        double runFrom = 0;  // when this run through the film began
        int pictures = 0;    // in it
        for (;;) {
            const int read = av_read_frame(file.get(), packet.get());
            if (read >= 0 && packet->stream_index != stream) {
                av_packet_unref(packet.get());
                continue;
            }
            // At the end a null packet makes the decoder give out the frames it still holds back.
            avcodec_send_packet(codec.get(), read >= 0 ? packet.get() : nullptr);
            av_packet_unref(packet.get());
            while (avcodec_receive_frame(codec.get(), frame.get()) >= 0) {
                // Counted from the stream's first stamp: with ticks of 1/90000, a start of 9000
                // and a stamp of 99000, `at` is 1 second. Without a stamp the pictures so far are
                // counted, 50 of 0.04 seconds making 2.
                const int64_t stamp = frame->best_effort_timestamp, first = file->streams[stream]->start_time;
                const double at = stamp == AV_NOPTS_VALUE
                                      ? pictures * lastsEach
                                      : double(stamp - (first == AV_NOPTS_VALUE ? 0 : first)) * unit;
                ++pictures;
                if (!Put(runFrom + at)) return;
            }
            if (read >= 0) continue;
            if (!pictures) return;  // nothing in it can be shown
            // Due times keep growing over the runs: in a film of 10 seconds, the picture at 0.5 is
            // due at 10.5 in the second run.
            runFrom += seconds;
            pictures = 0;
            // After the null packet the decoder takes nothing more until it is flushed.
            avcodec_flush_buffers(codec.get());
            if (av_seek_frame(file.get(), stream, 0, AVSEEK_FLAG_BACKWARD) < 0) return;
        }
    }

    // Waits for room. False when nobody wants more.
    bool Put(double due) {
        Picture next;
        {
            std::unique_lock lock(mutex);
            changed.wait(lock, [this] { return ends || ready.size() < kAhead; });
            if (ends) return false;
            // With `wanted` at 5 and 0.04 seconds each, one due at 4.9 is dropped before the
            // costly conversion. If `ready` is empty it goes in even so, and a slow decoder still
            // has something to show.
            if (due + lastsEach < wanted && !ready.empty()) return true;  // it would only be passed over
            if (!used.empty()) {
                next = std::move(used.front());
                used.pop_front();
            }
        }
        if (next.image.IsEmpty()) {
            constexpr size_t kOverrun = 64;  // the scaler may write a little behind the last row
            next.image.pixels.reserve(size_t(width) * size_t(height) * 4 + kOverrun);
            next.image.pixels.resize(size_t(width) * size_t(height) * 4);
            next.image.width = width;
            next.image.height = height;
        }
        next.due = due;
        // Gives the same scaler back while nothing changes, and another if the frame's size or
        // format does. The result keeps the size from Open. This runs without the lock, so At
        // needn't wait for it.
        scaler = sws_getCachedContext(scaler, frame->width, frame->height, AVPixelFormat(frame->format), width, height,
                                      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        if (!scaler) return false;
        uint8_t* const to[] = {next.image.pixels.data()};
        const int stride[] = {width * 4};
        sws_scale(scaler, frame->data, frame->linesize, 0, frame->height, to, stride);
        // There is still room: no other code adds to `ready`.
        std::lock_guard lock(mutex);
        ready.push_back(std::move(next));
        return true;
    }
};

Film::Film(std::unique_ptr<Reader> opened) : reader(std::move(opened)) {
    // The thread holds a plain pointer. That works because the Reader stays at its place on the
    // heap and joins the thread in its destructor.
    reader->thread = std::thread([reader = reader.get()] { reader->Run(); });
}
// Has to stand here, where Reader is complete.
Film::~Film() = default;

std::unique_ptr<Film> Film::Open(std::unique_ptr<Reader> reader, const std::string& name) {
    if (reader->Open(name)) return std::unique_ptr<Film>(new Film(std::move(reader)));
    Log::Warning("Film", "{} is no film that can be shown", name);
    return nullptr;
}
std::unique_ptr<Film> Film::Open(const std::string& path) { return Open(std::make_unique<Reader>(), path); }
std::unique_ptr<Film> Film::Open(AssetRef<TextAsset> file) {
    if (!file) return nullptr;
    auto reader = std::make_unique<Reader>();
    // Copied before the next line moves `file` away.
    const std::string name = file->name;
    reader->memory = std::make_unique<MemoryFile>(std::move(file));
    return Open(std::move(reader), name);
}

// Set in Open before the thread starts and unchanged since, so these need no lock.
int Film::Width() const { return reader->width; }
int Film::Height() const { return reader->height; }
double Film::Seconds() const { return reader->seconds; }

const Image* Film::At(double seconds) {
    Reader& from = *reader;
    bool isNew = false;
    {
        const std::lock_guard lock(from.mutex);
        from.wanted = seconds;
        // Passes over pictures that came too late: with 0, 0.04 and 0.08 ready, a time of 0.05
        // shows 0.04 and sends 0 to `used`. An earlier time than before takes nothing.
        while (!from.ready.empty() && from.ready.front().due <= seconds) {
            if (!from.shown.image.IsEmpty()) from.used.push_back(std::move(from.shown));
            from.shown = std::move(from.ready.front());
            from.ready.pop_front();
            isNew = true;
        }
    }
    // Put waits for room, so a wake-up is due just when something was taken.
    if (isNew) from.changed.notify_one();
    return isNew ? &from.shown.image : nullptr;
}

}  // namespace platform
