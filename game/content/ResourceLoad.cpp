/*
 * Turns the short name of an asset into its folder and loads it from there as the kind that the
 * caller needs. Many getters put a fixed folder before the name; those for fighters, their sounds,
 * effects and equipment first work out the owner from the parts of the name with Without and
 * Before. Most of the work is static and keeps nothing. LoadObject and LoadSpineCharacter are the
 * exception: they share _saveObj on the instance, which holds its templates until Clear.
 */
#include "game/content/ResourceLoad.h"

#include "engine/anim/SkeletonData.h"
#include "engine/draw/Sprite.h"
#include "engine/files/Missing.h"
#include "engine/files/TextAsset.h"
#include "engine/object/RunInstance.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Font.h"
#include "engine/text/Strings.h"
#include "engine/text/TextStyle.h"
#include "game/content/ResourcePaths.h"
#include "game/core/LogManager.h"

using Internal::CharacterFolder;
using Internal::LoadFrom;
using Internal::Reported;

namespace {

/// The name without any occurrence of the parts, which are taken out in their order.
String Without(String name, std::initializer_list<const char*> parts) {
    for (const char* part : parts) name = Strings::Replace(name, part, "");
    return name;
}

/// What stands before the first of the marks that the name has; the whole name if it has none.
String Before(const String& name, std::initializer_list<const char*> marks) {
    // The order of the marks counts, not their place in the name. With "_skill" listed before "_",
    // "rowan_b_skill_1" gives "rowan_b"; the bare "_" is tried when the longer marks are absent.
    for (const char* mark : marks)
        if (const size_t at = name.Str().find(mark); at != std::string::npos) return name.Str().substr(0, at);
    return name;
}

/// "sd_ally_rowan_normal" lies with rowan, "sd_enemy_slime" with slime.
String FighterFolder(const String& name) {
    const bool ally = Strings::Contains(name, "sd_ally_");
    // An ally's name is cut at the next underscore, which drops the costume: "rowan_normal" gives
    // "rowan". An enemy's name stays whole, so "sd_enemy_slime_red" lies with "slime_red".
    return CharacterFolder(ally ? Before(Without(name, {"sd_ally_"}), {"_"}) : Without(name, {"sd_enemy_"}));
}

// Without a second argument a missing asset gives a null string, not the empty text that the story
// getters ask for.
String TextOf(const Ref<TextAsset>& asset, const String& whenMissing = nullptr) {
    return asset ? asset->GetText() : whenMissing;
}

} // namespace

Ref<ResourceLoad> ResourceLoad::Instance() {
    return RunInstance<ResourceLoad>();
}

Template ResourceLoad::LoadObject(const String& name) {
    // Whichever of the two loaders stores a name first answers for both, so a name should be used
    // with one of them until Clear.
    return _saveObj.ContainsKey(name) ? _saveObj[name] : Keep(name, GetObject(name));
}

Template ResourceLoad::LoadSpineCharacter(const String& name) {
    return _saveObj.ContainsKey(name) ? _saveObj[name] : Keep(name, GetSpineCharacter(name));
}

Template ResourceLoad::Keep(const String& name, const Template& loaded) {
    // A failed load is not stored, so the next call for that name tries again.
    if (loaded) _saveObj.Set(name, loaded);
    return loaded;
}

void ResourceLoad::Clear() {
    _saveObj.Clear();
}

void ResourceLoad::NULLCheck(const Any& obj, const String& objName) {
    // An asset that was found leaves no trace; a missing one goes both to the log and to Missing.
    if (obj) return;
    LogManager::Log_ResourceNotFound(objName);
    Missing::Reported(fmt::format("the resource \"{}\"", objName));
}

String ResourceLoad::GetTableData(const String& name) {
    return TextOf(LoadFrom<TextAsset>("Data/TableData/", name));
}

String ResourceLoad::GetSlangList(const String& name) {
    return TextOf(LoadFrom<TextAsset>("Data/Slang/", name));
}

String ResourceLoad::GetSkillSoundData(const String& name) {
    return TextOf(TextAsset::Load("Data/SkillSound/" + name));
}

List<Ref<TextAsset>> ResourceLoad::GetFxDatas() {
    return TextAsset::LoadAll("Data/Fx");
}

List<Ref<TextAsset>> ResourceLoad::GetScenarioDatas() {
    return TextAsset::LoadAll("Data/StoryData/ScenarioData");
}

String ResourceLoad::GetScriptData(const String& name) {
    return TextOf(TextAsset::Load("Data/StoryData/ScriptData/" + name), ""); // the one for CN need not be there
}

String ResourceLoad::LoadStoryCharacterPosition(const String& name) {
    return TextOf(LoadFrom<TextAsset>("Data/StoryData/CharacterPosition/", name), "");
}

String ResourceLoad::GetBackgroundList() {
    return TextOf(LoadFrom<TextAsset>("Data/", "BackgroundList"), "");
}

Ref<SoundClip> ResourceLoad::GetFxAudio(const String& name) {
    return LoadFrom<SoundClip>("Audios/", name);
}

Ref<SoundClip> ResourceLoad::GetBGM(const String& name) {
    return LoadFrom<SoundClip>("BGM/", name);
}

Ref<SoundClip> ResourceLoad::GetBGM_Local(const String& name) {
    return LoadFrom<SoundClip>("BGM_Local/", name);
}

Ref<SoundClip> ResourceLoad::GetCharacterLogoVoiceAudio(const String& name) {
    return LoadFrom<SoundClip>("Audios_Logo/", name);
}

Ref<SoundClip> ResourceLoad::GetCharacterSkillAudio(const String& name) {
    // These sounds belong to no single character and lie with the common effects.
    if (name.Str().starts_with("hit_") || name.Str().starts_with("cd_")) return GetFxAudio(name);
    // "fx_rowan_skill_1_hit" loses "fx_" and is cut at "_skill_", which leaves "rowan".
    // "fx_rowan_hit" has neither mark, so the last step has to take "_hit" off to reach the same
    // folder.
    const String owner = Without(Before(Without(name, {"fx_"}), {"_skill_", "_appear"}), {"_hit"});
    return LoadFrom<SoundClip>(CharacterFolder(owner), name);
}

Ref<SoundClip> ResourceLoad::GetCharacterVoiceAudio(const String& name) {
    // Without this, an empty name would still build folder paths and be tried in them.
    if (name.IsEmpty()) return nullptr;
    // The short guess at the owner: "voice_rowan_ingame_1" gives "rowan".
    const String firstWord = Before(Without(name, {"voice_"}), {"_"});
    // The longer guess, for owners with an underscore in their key: "voice_rowan_b_ingame_1" gives
    // "rowan_b" here but "rowan" above. It also sees past "fx_" and "hit_", where the first word
    // would be "fx" or "hit".
    const String upToOccasion = Before(Without(name, {"voice_", "fx_", "hit_"}), {"_ingame", "_skill", "_appear", "_"});
    // The first word is tried before the longer guess, so a file in the folder of "rowan" wins
    // over one of the same name in that of "rowan_b".
    for (const String& owner : {firstWord, upToOccasion})
        if (const Ref<SoundClip> voice = SoundClip::Load(CharacterFolder(owner) + name)) return voice;
    // The last resort, for speakers without a folder of their own.
    return LoadFrom<SoundClip>(CharacterFolder("npc"), name);
}

Template ResourceLoad::GetObject(const String& name) {
    // No folder is put before the name: the caller gives the whole path, as ObjectSpawnPool does
    // with objPath + objname.
    return Template::Load(name);
}

Template ResourceLoad::GetSpineCharacter(const String& name) {
    return LoadFrom<Template>(FighterFolder(name), name);
}

Ref<SkeletonData> ResourceLoad::GetCharacterSkeletion(const String& name) {
    // Tested here because the suffix added below would make even an empty name look like a real
    // one.
    if (name.IsEmpty()) return nullptr;
    // The skeleton lies one folder deeper than the template, in a folder with the full name: for
    // "sd_enemy_slime" that is "sd_enemy_slime/sd_enemy_slime_SkeletonData" within the folder of
    // slime.
    return LoadFrom<SkeletonData>(FighterFolder(name) + name + "/", name + "_SkeletonData");
}

Template ResourceLoad::GetHaxCharacter() {
    return Reported(Template::Load("HaxCharacter/sd_special_cd_hax"), "GetHaxCharacter");
}

Template ResourceLoad::GetFx(const String& name) {
    // Effects that belong to no character or enemy lie together in one folder.
    if (!Strings::Contains(name, "fx_char") && !Strings::Contains(name, "fx_enemy"))
        return LoadFrom<Template>("FX/", name);
    const List<String> words = Strings::Split(name, "_");
    // The folder takes three words, so a name such as "fx_char" gives none here instead of reading
    // past the end of the list.
    if (words.Count() < 3) return nullptr;
    // "fx_char_rowan_skill_1" lies in "FX/fx_char_rowan/", under its full name.
    return LoadFrom<Template>(fmt::format("FX/{}_{}_{}/", words[0], words[1], words[2]), name);
}

Template ResourceLoad::GetProjectile(const String& name) {
    return LoadFrom<Template>("Projectile/", name);
}

Template ResourceLoad::GetBackground(const String& name) {
    return LoadFrom<Template>("Backgrounds/", name);
}

Ref<TextAsset> ResourceLoad::GetSkillMacro(const String& name) {
    return LoadFrom<TextAsset>("Macro/5_SkillMacro/", name);
}

Ref<TextAsset> ResourceLoad::GetSkillInfoMacro(const String& name) {
    // The folder's name has a space in it, which is part of the path.
    return LoadFrom<TextAsset>("Macro/3_Direction Data/", name);
}

Ref<TextAsset> ResourceLoad::GetAppearDirectionMacro(const String& name) {
    return LoadFrom<TextAsset>("Macro/7_AppearDirectionMacro/", name);
}

Ref<TextAsset> ResourceLoad::GetCharacterAIMacro(const String& name) {
    return LoadFrom<TextAsset>("Macro/8_CharacterAIMacro/", name);
}

Ref<TextAsset> ResourceLoad::GetTurnCheckMacro(const String& name) {
    // The folder goes by another name than the method; the path has to match the folder.
    return LoadFrom<TextAsset>("Macro/9_PatternDirectionMacro/", name);
}

Ref<TextAsset> ResourceLoad::GetSharedMacro(const String& name) {
    return LoadFrom<TextAsset>("Macro/Shared/", name);
}

Template ResourceLoad::GetUI(const String& name) {
    return LoadFrom<Template>("UI/", name);
}

Template ResourceLoad::GetSubUI(const String& name) {
    return LoadFrom<Template>("UI/SubUI/", name);
}

Template ResourceLoad::GetUIResource(const String& name) {
    return LoadFrom<Template>("UIResource/", name);
}

Ref<Sprite> ResourceLoad::GetUIResourceImage(const String& name) {
    // The same folder as for GetUIResource; the kind asked for decides whether a template or a
    // picture comes back.
    return LoadFrom<Sprite>("UIResource/", name);
}

Template ResourceLoad::GetUIBundleObject(const String& name) {
    return LoadFrom<Template>("UIBundle/", name);
}

Ref<Sprite> ResourceLoad::GetUIBundleImage(const String& name) {
    return LoadFrom<Sprite>("UIBundle/", name);
}

Ref<Sprite> ResourceLoad::GetIcon(const String& name) {
    // Any name with "equip" in it takes the way below, so a common icon must not contain that
    // word.
    if (!Strings::Contains(name, "equip")) return LoadFrom<Sprite>("Icons/", name);
    const std::string ownerAndNumber = Without(name, {"icon_equip_"});
    // Cut at the last underscore, so that the owner may have one too: "icon_equip_rowan_b_2"
    // becomes "rowan_b_2" and then "rowan_b". Without an underscore the whole rest is the owner.
    return LoadFrom<Sprite>(CharacterFolder(ownerAndNumber.substr(0, ownerAndNumber.rfind('_'))), name);
}

Ref<Sprite> ResourceLoad::GetSkillImage(const String& name) {
    // Puppets and enemies have no card art in a character's folder; theirs is looked up as an
    // icon.
    if (Strings::Contains(name, "puppet") || Strings::Contains(name, "enemy")) return GetIcon(name);
    // "icon_rowan_skill_1" becomes "rowan_skill_1" and then "rowan". The cut is at the first
    // underscore left, unlike that for equipment in GetIcon.
    return LoadFrom<Sprite>(CharacterFolder(Before(Without(name, {"card_", "icon_", "ui_"}), {"_"})), name);
}

Ref<Font> ResourceLoad::GetTMPFontAsset(const String& name, bool) {
    return LoadFrom<Font>("TextMesh/", name);
}

Ref<Font> ResourceLoad::GetFont(const String& name) {
    return Font::Load("Fonts/" + name);
}

Ref<TextStyle> ResourceLoad::GetMaterial(const String& name) {
    // The name is the whole path here, with no folder put before it.
    return TextStyle::Load(name);
}

Ref<Sprite> ResourceLoad::GetStoryChapterImage(const String& name) {
    return LoadFrom<Sprite>("StoryImages/ChapterList/", name);
}

Ref<Sprite> ResourceLoad::GetStoryMissionImage(const String& name) {
    return LoadFrom<Sprite>("StoryImages/MissionList/", name);
}

Ref<Sprite> ResourceLoad::GetStoryBackgroundImage(const String& name) {
    return LoadFrom<Sprite>("StoryImages/Backgrounds/", name);
}

Ref<Sprite> ResourceLoad::GetLobbyBackgroundThumbnail(const String& name) {
    return LoadFrom<Sprite>("LobbyBackgrounds/Thumbnail/", name);
}

Ref<Sprite> ResourceLoad::GetLobbyBackgroundImage(const String& name) {
    return LoadFrom<Sprite>("LobbyBackgrounds/Images/", name);
}

Template ResourceLoad::GetLobbyBackground(const String& name) {
    // The templates lie right in the folder whose subfolders hold the thumbnails and the still
    // images.
    return LoadFrom<Template>("LobbyBackgrounds/", name);
}
