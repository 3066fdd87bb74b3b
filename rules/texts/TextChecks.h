#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// What players type: which letters a text may have, and how it becomes a line that others can be shown.
namespace UILogic {

bool StrNameCheck(std::string_view text);        // Latin letters, Hangul and digits only; empty ones pass
bool HasForbiddenLetter(std::string_view name);  // that no name in this edition may have
bool StrCouponCheck(std::string_view text);
// A date such as 19991231, or a mobile number, somewhere in it.
bool StrBirthDayCheck(std::string_view text);
bool StrPhoneNumCheck(std::string_view text);
bool StrCheck_Empty(std::string_view text);  // has a blank
bool StrCheck_CharCnt(std::string_view text, int least, int most);
bool StrCheck_CharByte(std::string_view text, int least, int most);
bool IsNickName_Hangle(std::string_view name);             // only letters that every player's font has
bool IsWhitePossibleChattingMacro(std::string_view text);  // nothing that the configuration forbids

// Without the quotes and slashes that the server's database reads as its own.
std::string RemoveSCReturnStr(std::string_view text);
std::string RemoveCarrigeReturn(std::string_view text);  // and without line ends

// A line for the chat: one line, without tags, with its forbidden words covered.
std::string CheckInputChatMsg(std::string_view text, bool isNicknameCheck);
// Every forbidden word becomes "***", however it is written and whatever blanks stand in it.
std::string GetReplaceSlangStr(std::string_view text, bool isNicknameCheck);
bool StrSlangCheck(std::string_view text, bool isNicknameCheck);

}  // namespace UILogic
