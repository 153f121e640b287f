/*
 * Reads the survey service's JSON answer and picks from it the survey to offer.
 */
#include "game/sdk/GameNimblaSurveyInfo.h"

#include "engine/object/Log.h"
#include "engine/types/Json.h"

Ref<GameNimblaSurveyInfoWrap> GameNimblaSurveyInfoWrap::FromJson(const String& json) {
    try {
        return Json::Read<GameNimblaSurveyInfoWrap>(json);
    } catch (const Error& error) {
        Log::Warning("The list of surveys cannot be read: {}", error.GetMessage());
        return nullptr;
    }
}

Ref<GameNimblaSurveyInfo> GameNimblaSurveyInfoWrap::FindLastUnfinished() const {
    // The count is believed before the flags: at 0, no survey is given even if one is unflagged.
    // Null entries are skipped.
    if (ec != 0 || !data || data->unfinished_count <= 0) return nullptr;
    const auto open = data->survey_info.FindAll([](const auto& survey) { return survey && !survey->finished_flg; });
    return open.IsEmpty() ? nullptr : open.Last();
}
