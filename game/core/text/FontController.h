#pragma once

#include "game/core/TextManager.h"
#include "game/core/bus/MessageListener.h"

class Data_Option;
class Font;

/// Holds the font of the language that the options name, and hands it to the labels that have a `UITextFont`.
class FontController : public MessageListener {
public:
    static inline const String Font_Ko = "Font_ko";
    static inline const String Font_Ja = "Font_ja";
    static inline const String Font_Tw = "Font_tw";
    static inline const String Font_Cn = "Font_cn";

    /// For a language without a font of its own, or whose font is missing.
    Ref<Font> Default_Font;

    /// None for a language without a font of its own.
    static String FontNameOf(TextManager::Language language);

protected:
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void LoadFont();
    void UpdateCurrentFont();

    Ref<Data_Option> _opitonData;
    Ref<Font> _currentFont;
    TextManager::Language _currentLanguage = TextManager::Language::None;
};
