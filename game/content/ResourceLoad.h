#pragma once

#include "engine/scene/Template.h"

class Font;
class SkeletonData;
class SoundClip;
class Sprite;
class TextAsset;
class TextStyle;

/// Where every kind of asset lies, by the short name under which tables and screens know it. An asset that is missing
/// is no error: the result is none, as it is for an empty name and for one that lacks a part of its path.
class ResourceLoad : public Object {
public:
    static Ref<ResourceLoad> Instance();

    // `GetObject` and `GetSpineCharacter` through one cache, which goes by the bare name.
    Template LoadObject(const String& name);
    Template LoadSpineCharacter(const String& name);
    void Clear();

    /// Reports `objName` as missing when `obj` is none.
    static void NULLCheck(const Any& obj, const String& objName);

    // Data.
    static String GetTableData(const String& name);
    static String GetSlangList(const String& name);
    static String GetSkillSoundData(const String& name);
    static List<Ref<TextAsset>> GetFxDatas();
    static List<Ref<TextAsset>> GetScenarioDatas();

    // Data that is empty when it is missing.
    static String GetScriptData(const String& name);
    static String LoadStoryCharacterPosition(const String& name);
    static String GetBackgroundList();

    // Sounds.
    static Ref<SoundClip> GetFxAudio(const String& name);
    static Ref<SoundClip> GetBGM(const String& name);
    static Ref<SoundClip> GetBGM_Local(const String& name);
    static Ref<SoundClip> GetCharacterLogoVoiceAudio(const String& name);
    static Ref<SoundClip> GetCharacterSkillAudio(const String& name);
    static Ref<SoundClip> GetCharacterVoiceAudio(const String& name);

    // Battles.
    static Template GetObject(const String& name);
    static Template GetSpineCharacter(const String& name);
    static Ref<SkeletonData> GetCharacterSkeletion(const String& name);
    static Template GetHaxCharacter();
    static Template GetFx(const String& name);
    static Template GetProjectile(const String& name);
    static Template GetBackground(const String& name);

    // The source texts of graphs.
    static Ref<TextAsset> GetSkillMacro(const String& name);
    static Ref<TextAsset> GetSkillInfoMacro(const String& name);
    static Ref<TextAsset> GetAppearDirectionMacro(const String& name);
    static Ref<TextAsset> GetCharacterAIMacro(const String& name);
    static Ref<TextAsset> GetTurnCheckMacro(const String& name);
    static Ref<TextAsset> GetSharedMacro(const String& name);

    // The art of characters, by their image key.
    static Ref<Sprite> GetZovurariPieceImage(const String& key);
    static Ref<Sprite> GetZovurariTokenImage(const String& key);
    static Ref<Sprite> GetCharacterIllustImage(const String& key);
    static Ref<Sprite> GetCharacterPotraitImage(const String& key);
    static Ref<Sprite> GetHalfPotraitImage(const String& key, const String& emotion);
    static Ref<Sprite> GetCharacterFullIllustImage(const String& key);
    static Ref<Sprite> GetCharacterEmotionImage(const String& key, const String& emotion);
    static Ref<Sprite> GetNPCCharacterImage(const String& name);
    static Ref<Sprite> GetEmotionNPCCharacterImage(const String& name, const String& emotion);
    static Template GetCharacterSpineIllustImage(const String& key);
    static Template GetNPCSpineIllustImage(const String& key);

    // The file names of that art.
    static String GetZovurari_PieceImageName(const String& key);
    static String GetZovurari_TokenImageName(const String& key);
    static String GetZovurari_IllustImageName(const String& key);
    static String GetZovurari_FullIllustImageName(const String& key);
    static String GetZovurari_PotraitImageName(const String& key);
    static String GetMonster_IllustImageName(const String& key);
    static String GetMonster_PotraitImageName(const String& key);
    static String GetNPC_PotraitImageName(const String& key);
    static String GetNPC_HalfPotraitImageName(const String& key);

    // Windows, icons and fonts.
    static Template GetUI(const String& name);
    static Template GetSubUI(const String& name);
    static Template GetUIResource(const String& name);
    static Ref<Sprite> GetUIResourceImage(const String& name);
    static Template GetUIBundleObject(const String& name);
    static Ref<Sprite> GetUIBundleImage(const String& name);
    static Ref<Sprite> GetIcon(const String& name);
    static Ref<Sprite> GetSkillImage(const String& name);
    static Ref<Font> GetTMPFontAsset(const String& name, bool forceResources = false);
    static Ref<Font> GetFont(const String& name);
    static Ref<TextStyle> GetMaterial(const String& name);

    // The story and the lobby.
    static Ref<Sprite> GetStoryChapterImage(const String& name);
    static Ref<Sprite> GetStoryMissionImage(const String& name);
    static Ref<Sprite> GetStoryBackgroundImage(const String& name);
    static Ref<Sprite> GetLobbyBackgroundThumbnail(const String& name);
    static Ref<Sprite> GetLobbyBackgroundImage(const String& name);
    static Template GetLobbyBackground(const String& name);

private:
    Template Keep(const String& name, const Template& loaded);

    Map<String, Template> _saveObj;
};
