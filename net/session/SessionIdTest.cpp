/*
 * Checks that 16 bytes and their 36-character text make equal ids.
 */
#include "net/session/SessionId.h"

#include <gtest/gtest.h>

using QvNet::SessionId;

TEST(SessionId, ShowsItsBytesAsText) {
    const std::string bytes("\x01\x23\x45\x67\x89\xAB\xCD\xEF\x01\x23\x45\x67\x89\xAB\xCD\xEF");
    const std::string text = "01234567-89ab-cdef-0123-456789abcdef";
    SessionId id, sameAsText, odd;
    id.SetId(bytes);
    sameAsText.SetId(text);
    // Twenty bytes fit neither length, so the bytes are kept but the text stays empty.
    odd.SetId(std::string(20, 'x'));
    EXPECT_EQ(id.id_string(), text);
    EXPECT_EQ(id, sameAsText);
    EXPECT_EQ(odd.id_string(), "");
    EXPECT_EQ(odd.id_array().size(), 20u);
    EXPECT_FALSE(odd.IsValid());
}
