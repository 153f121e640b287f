#pragma once

#include "engine/object/TypeInfo.h"

/// Every text that the player sees, by key, in the current language. A value may hold:
///
///     @@key@@            the text of another key
///     #CFF0000[...]      a colour       #S040[...]   a size       #O[...]   a black outline
///     {0}                the argument of a key that is asked for as "key%argument"
///     @...@              a piece that `GetTextKey2Split` cuts out
///
/// A mark without its partner, and a reference that leads back to its own key, stay as they are written.
class TextManager : public Object {
public:
    enum class Language { None, KO, EN, JA, TW, CN, Max };
    enum class TextTag { None, Color, Outline, Size };

    static constexpr Language DafaultLanguage = Language::CN;

    static inline const String TableName = "String_";
    static inline const String ErrorTableName = "String_ErrorCode_";
    static inline const String Key1 = "@@";
    static constexpr int Key1_Length = 2;
    static inline const String Key2 = "@";
    static constexpr int Key2_Length = 1;
    static constexpr char16_t Key4 = u'%';
    static inline const String Tag1 = "#C";
    static inline const String Tag2 = "#O";
    static inline const String Tag3 = "#S";
    static inline const String OutlineMaterial = "Font_ko Material_Outline_ingame_Black";

    TextManager();

    /// The first use loads the tables.
    static Ref<TextManager> Instance();

    /// With its marks turned into a rich label's tags. None for an unknown key.
    static String GetText(const String& key);

    /// As it is written; empty for an unknown key.
    static String GetText_EN(const String& key);

    /// As it is written; none for an unknown code.
    static String GetErrorText(int code);

    /// Plain pieces at the even positions and marked ones, with their marks, at the odd ones.
    static List<String> GetTextKey2Split(const String& key, Out<String> originText);

    static Language CurrentLanguage();

    /// `None` keeps the texts as they are, so that the next change loads them in any case.
    static void ChangeLanguage(Language language, bool sendMsg);

    /// Lets the language's font draw what the labels' own fonts lack.
    static void UpdateFontAsset(bool forceResource);

    /// The stories of the `TW` set serve the `CN` language too.
    static bool UseTWStoryAsCN();

    /// Loads the tables unless that has been done.
    void Init();

    /// Loads them anew after the content download.
    void Init_AssetBundle();

private:
    void SetDefaultText();
    void UpdateBaseText();
    String GetTableData(const String& resource) const;

    /// `openKeys` are those whose references led here.
    String Expand(const String& request, const List<String>& openKeys) const;
    String ExpandReferences(const String& value, const List<String>& openKeys) const;
    void LogNotFound(const String& key) const;

    Map<String, String> _enText;
    Map<String, String> _text;
    Map<String, String> _text_error;
    Language _currentLanguage = DafaultLanguage;
    bool _init = false;
    bool _assetbundleMode = false;
};
