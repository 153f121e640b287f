#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

// What the publisher's survey service answers.

class GameNimblaSurveyInfo : public Object {
public:
    String page_url = "";
    String survey_remark = "";
    String survey_image = "";
    String activity_id = "";
    bool opened_flg = false;
    bool finished_flg = false;
    int64_t begin_time = 0;
    int64_t end_time = 0;
};

class GameNimblaSurveyInfoData : public Object {
public:
    int unfinished_count = 0;
    List<Ref<GameNimblaSurveyInfo>> survey_info;
};

class GameNimblaSurveyInfoWrap : public Object {
public:
    Ref<GameNimblaSurveyInfoData> data = New<GameNimblaSurveyInfoData>();
    int ec = 0; // 0 is success
    String em = "success";

    /// None, with a warning, for a text that cannot be read.
    static Ref<GameNimblaSurveyInfoWrap> FromJson(const String& json);

    /// None if there is none, or the service has failed.
    Ref<GameNimblaSurveyInfo> FindLastUnfinished() const;
};
