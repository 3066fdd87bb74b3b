/*
 * Encodes pictures as H.264 into an mp4 file with FFmpeg's libraries. The constructor opens
 * encoder and file and writes the header, Add converts a picture and hands it to the encoder, and
 * Finish drains the encoder and writes the trailer. They share one State, whose isGood turns false
 * at the first failure that is checked and stays so; Add then does nothing and Finish reports it.
 */
#include "scripts/films/FilmFile.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

struct FilmFile::State {
    AVFormatContext* file = nullptr;
    AVCodecContext* codec = nullptr;
    AVStream* stream = nullptr;
    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    SwsContext* scaler = nullptr;
    bool isGood = true;

    ~State() {
        sws_freeContext(scaler);
        av_packet_free(&packet);
        av_frame_free(&frame);
        avcodec_free_context(&codec);
        if (file) avio_closep(&file->pb);
        avformat_free_context(file);
    }
    void Check(int result) { isGood &= result >= 0; }

    void Encode(const AVFrame* next) {
        // Null means the end: the encoder then gives out what it held back.
        Check(avcodec_send_frame(codec, next));
        // A negative answer can just mean that the encoder wants more pictures or is done, so it
        // only ends the loop.
        while (isGood && avcodec_receive_packet(codec, packet) >= 0) {
            // From the codec's unit to the stream's: at 24 a second, with a stream unit of 1/12288
            // s, picture 1 lies at 512.
            av_packet_rescale_ts(packet, codec->time_base, stream->time_base);
            packet->stream_index = stream->index;
            Check(av_interleaved_write_frame(file, packet));
        }
    }
};

FilmFile::FilmFile(const std::string& path, int width, int height, int perSecond) : state(std::make_unique<State>()) {
    av_log_set_level(AV_LOG_ERROR);
    const AVCodec* encoder = avcodec_find_encoder_by_name("libx264");
    avformat_alloc_output_context2(&state->file, nullptr, "mp4", path.c_str());
    if (!encoder || !state->file) {
        state->isGood = false;
        return;
    }
    AVCodecContext* codec = state->codec = avcodec_alloc_context3(encoder);
    codec->width = width;
    codec->height = height;
    codec->time_base = {1, perSecond};
    codec->framerate = {perSecond, 1};
    // Colour is kept at half the width and height, so both have to be even.
    codec->pix_fmt = AV_PIX_FMT_YUV420P;
    codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    av_opt_set(codec->priv_data, "crf", "28", 0);
    av_opt_set(codec->priv_data, "preset", "slow", 0);
    state->Check(avcodec_open2(codec, encoder, nullptr));
    state->stream = avformat_new_stream(state->file, nullptr);
    state->stream->time_base = codec->time_base;
    state->stream->avg_frame_rate = codec->framerate;
    // Comes after avcodec_open2, which fills in what the header needs.
    state->Check(avcodec_parameters_from_context(state->stream->codecpar, codec));
    state->Check(avio_open(&state->file->pb, path.c_str(), AVIO_FLAG_WRITE));
    if (state->isGood) state->Check(avformat_write_header(state->file, nullptr));

    state->frame->format = codec->pix_fmt;
    state->frame->width = width;
    state->frame->height = height;
    state->Check(av_frame_get_buffer(state->frame, 0));
    state->frame->pts = 0;
    state->scaler = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, codec->pix_fmt, SWS_BICUBIC, nullptr,
                                   nullptr, nullptr);
}

FilmFile::~FilmFile() = default;

void FilmFile::Add(const platform::Image& picture) {
    if (!state->isGood) return;
    // The encoder may still hold the last picture's buffer.
    av_frame_make_writable(state->frame);
    // Expects four bytes for each pixel and the film's own size, which the scaler was made for.
    const uint8_t* const from[] = {picture.pixels.data()};
    const int stride[] = {picture.width * 4};
    sws_scale(state->scaler, from, stride, 0, picture.height, state->frame->data, state->frame->linesize);
    state->Encode(state->frame);
    ++state->frame->pts;
}

bool FilmFile::Finish() {
    if (!state->isGood) return false;
    // Call it once, after the last Add; without its trailer the mp4 can't be played.
    state->Encode(nullptr);
    state->Check(av_write_trailer(state->file));
    return state->isGood;
}
