/*
 * Answers whether contents are open now and when they next open or close. RowOf picks the table
 * row, IsOn tests the weekday, and At turns a time of day into a moment on a given date. IsWithin
 * compares such moments for the check of the current hours, while FindNext walks through the
 * coming days with them.
 */
#include "rules/time/OpenHours.h"

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "platform/text/Format.h"

using platform::DateTime;

static const ContentsMenuOpenTable* RowOf(uint32_t contentsType) {
    const auto* row = GameCoreGroupLowData::GetContentsMenuOpenInfoByTid(contentsType);
    // The row is found by its TID, but must also name the same ContentsType and have at least one
    // day.
    return row && row->ContentsType == contentsType && row->DayWeek ? row : nullptr;
}

static DateTime FindNext(uint32_t contentsType, gamedata::List<std::string_view> ContentsMenuOpenTable::*times,
                         DateTime otherwise) {
    const ContentsMenuOpenTable* row = RowOf(contentsType);
    if (!row) return otherwise;
    const DateTime now = ServerTime::Now();
    // Today counts as the first of the six days, so the same weekday a week on is out of reach.
    for (int day = 0; day < 6; ++day) {
        const DateTime date = now.Date().AddDays(day);
        if (!OpenHours::IsOn(row->DayWeek, date)) continue;
        // The first time later than now wins, in the order of the table, so a row has to list its
        // times from early to late.
        for (const auto& time : row->*times)
            if (const DateTime moment = OpenHours::At(date, time); moment > now) return moment;
    }
    return otherwise;
}

bool PvPMgr::IsContentsOpenTimeCheck(gamedata::Number contentsType) {
    const ContentsMenuOpenTable* row = RowOf(contentsType);
    const DateTime now = ServerTime::Now();
    // Openings and ends are pairs by index, so lists of different length count as closed. The
    // weekday is that of now, also for hours past midnight.
    if (!row || row->OpenTime.size() != row->EndTime.size() || !OpenHours::IsOn(row->DayWeek, now)) return false;
    for (size_t i = 0; i < row->OpenTime.size(); ++i)
        if (OpenHours::IsWithin(now, row->OpenTime[i], row->EndTime[i])) return true;
    return false;
}
DateTime PvPMgr::GetNextOpenDT(gamedata::Number contentsType) {
    return FindNext(contentsType, &ContentsMenuOpenTable::OpenTime, DateTime::Max());
}
DateTime PvPMgr::GetNextEndDt(gamedata::Number contentsType) {
    return FindNext(contentsType, &ContentsMenuOpenTable::EndTime, DateTime::Min());
}

DateTime OpenHours::At(DateTime day, std::string_view time) {
    return DateTime::Parse(platform::ToText(day, "yyyy/M/d ").append(time)).value_or(DateTime::Max());
}
bool OpenHours::IsWithin(DateTime now, std::string_view open, std::string_view end) {
    // Has to come before the parsing, since "0" is a mark for all day and not an hour.
    if (open == "0" && end == "0") return true;
    DateTime from = At(now, open), to = At(now, end);
    // The hours cross midnight. For 23:00 to 02:00, at 01:00 the opening moves back to yesterday;
    // at 23:30 the end moves on to tomorrow.
    if (to < from) (now < to ? from : to) += platform::TimeSpan::FromDays(now < to ? -1 : 1);
    return from <= now && now < to;
}
// Bit 0 is Sunday, so 2 is Monday and 127 is the whole week.
bool OpenHours::IsOn(uint32_t dayWeek, DateTime day) { return dayWeek >> int(day.DayOfWeek()) & 1; }
