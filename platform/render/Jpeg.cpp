#include "platform/render/Jpeg.h"

#include <csetjmp>
#include <cstdio>
// after stdio, which it needs
#include <jpeglib.h>

#include "platform/base/Log.h"

namespace platform {

namespace {

struct Trouble {
    jpeg_error_mgr manager;  // first, so that the library's pointer is one to this
    std::jmp_buf back;
    char text[JMSG_LENGTH_MAX] = "";
};

// The library goes on after an error unless it is left by a jump, over its own frames only.
[[noreturn]] void Leave(j_common_ptr about) {
    auto* trouble = reinterpret_cast<Trouble*>(about->err);
    about->err->format_message(about, trouble->text);
    std::longjmp(trouble->back, 1);
}

}  // namespace

// What a jump passes over ends without a word, so whatever has an end of its own stands outside of this.
static bool ReadPicture(jpeg_decompress_struct& reader, Trouble& trouble, std::span<const uint8_t> file, Image& to) {
    if (setjmp(trouble.back)) return false;
    jpeg_create_decompress(&reader);
    jpeg_mem_src(&reader, file.data(), static_cast<unsigned long>(file.size()));
    jpeg_read_header(&reader, TRUE);
    if (!IsBelievable(reader.image_width, reader.image_height, file.size())) return false;
    reader.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&reader);
    to = Image(int(reader.output_width), int(reader.output_height));
    while (reader.output_scanline < reader.output_height) {
        JSAMPROW row = to.At(0, int(reader.output_scanline));
        jpeg_read_scanlines(&reader, &row, 1);
    }
    jpeg_finish_decompress(&reader);
    return true;
}

Image DecodeJpeg(std::span<const uint8_t> file) {
    Image image;
    Trouble trouble;
    jpeg_decompress_struct reader{};
    reader.err = jpeg_std_error(&trouble.manager);
    trouble.manager.error_exit = Leave;
    trouble.manager.output_message = [](j_common_ptr) {};
    const bool isRead = ReadPicture(reader, trouble, file, image);
    jpeg_destroy_decompress(&reader);
    if (isRead) return image;
    Log::Warning("Image", "a picture of {} bytes can't be read: {}", file.size(), trouble.text);
    return {};
}

}  // namespace platform
