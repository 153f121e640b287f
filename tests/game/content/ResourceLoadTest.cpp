/*
 * Checks how short asset names are turned into paths, and how the loaders under ResUtil log and
 * report. For the name rules, ExpectFound packs a temporary content tree with a file at each
 * expected path, then asks each getter for its name. Character lookups also consult the tables
 * filled by SetCast, because these decide between ally, enemy and neither. The ResUtil tests use
 * plain temporary folders and look at log lines or returned texts instead.
 */
#include "game/content/ResourceLoad.h"

#include "engine/anim/SkeletonData.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "engine/files/Folders.h"
#include "engine/files/TextAsset.h"
#include "engine/object/Enum.h"
#include "engine/sound/SoundClip.h"
#include "game/content/ResUtil.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "tests/support/Frames.h"
#include "tests/support/Tables.h"
#include "tests/support/TempContent.h"

using testing::ElementsAre, testing::EndsWith, testing::Not, testing::StartsWith;

namespace {

using R = ResourceLoad;

constexpr const char* Drawing = R"(<svg width="2" height="2"><rect width="2" height="2"/></svg>)";
constexpr const char* Score = R"({"instruments": {"a": {"wave": "sine"}}, "tracks": {"a": "C4:0.1"}})";

// Holding the getter as a plain function pointer lets one table mix all getters that return the
// same type.
template <class Loaded>
struct Case {
    Loaded (*getter)(const String&);
    const char* name;
    const char* path;
};

/// With a file at each of the paths and nowhere else, every getter finds its own.
template <class Loaded>
void ExpectFound(const char* ending, const char* source, std::initializer_list<Case<Loaded>> cases) {
    const TempContent content;
    // Builds paths such as resources/Icons/icon_gold.svg. Everything is written before Pack, and
    // lookups start only after it.
    for (const auto& [getter, name, path] : cases) content.Write(fmt::format("resources/{}{}", path, ending), source);
    content.Pack();
    for (const auto& [getter, name, path] : cases) {
        EXPECT_TRUE(getter(name)) << path;
        // An empty or null name must give nothing, even with all the files of the table in place.
        EXPECT_FALSE(getter("")) << path;
        EXPECT_FALSE(getter(nullptr)) << path;
    }
}

// The name abc is in both tables with different image ids, so a path ending in 07 shows that the
// character table goes before the enemy one, whose id would be 01.
void SetCast() {
    SetTable<Table_Character>({"id,image_key,image_id", "1,abc,07"});
    SetTable<Table_Enemy>({"id,image_key,image_id", "1,abc,01", "2,slime,02"});
}

} // namespace

TEST(ResourceLoad, FindsPicturesByTheirNames) {
    SetCast();
    // The name slime is known only as an enemy and so gets that table's 02. The name keeper is in
    // neither table and is found among the npc portraits, while odd gets an enemy illustration
    // with an empty id. For icons and cards the folder is cut out of the name itself:
    // icon_equip_old_abc_03 leads to old_abc.
    ExpectFound<Ref<Sprite>>(".svg", Drawing,
                             {
                                 {R::GetZovurariPieceImage, "abc", "Characters/abc/piece_ally_abc_07"},
                                 {R::GetCharacterPotraitImage, "abc", "Characters/abc/potrait_ally_abc_07"},
                                 {R::GetCharacterPotraitImage, "slime", "Characters/slime/potrait_enemy_slime_02"},
                                 {R::GetCharacterPotraitImage, "keeper", "Characters/npc/potrait_npc_keeper"},
                                 {R::GetCharacterIllustImage, "abc", "Characters/abc/illustration_ally_abc_07"},
                                 {R::GetCharacterIllustImage, "odd", "Characters/odd/illustration_enemy_odd_"},
                                 {R::GetIcon, "icon_gold", "Icons/icon_gold"},
                                 {R::GetIcon, "icon_equip_old_abc_03", "Characters/old_abc/icon_equip_old_abc_03"},
                                 {R::GetSkillImage, "ui_card_abc_skill_1", "Characters/abc/ui_card_abc_skill_1"},
                                 {R::GetSkillImage, "icon_enemy_skill", "Icons/icon_enemy_skill"},
                             });
}

TEST(ResourceLoad, FindsSoundsInTheirOwnersFolders) {
    // The owner is what remains between the known prefix and the trailing words:
    // voice_fx_old_abc_skill gives old_abc. A name without the fx prefix, like hit_sword, is
    // looked up in the common Audios folder.
    ExpectFound<Ref<SoundClip>>(
        ".score.json", Score,
        {
            {R::GetCharacterSkillAudio, "hit_sword", "Audios/hit_sword"},
            {R::GetCharacterSkillAudio, "fx_hit_sword", "Characters/hit_sword/fx_hit_sword"},
            {R::GetCharacterSkillAudio, "fx_abc_skill_01", "Characters/abc/fx_abc_skill_01"},
            {R::GetCharacterSkillAudio, "fx_abc_hit_appear", "Characters/abc/fx_abc_hit_appear"},
            {R::GetCharacterVoiceAudio, "voice_abc_ingame_01", "Characters/abc/voice_abc_ingame_01"},
            {R::GetCharacterVoiceAudio, "voice_fx_old_abc_skill", "Characters/old_abc/voice_fx_old_abc_skill"},
            {R::GetCharacterVoiceAudio, "voice_keeper_01", "Characters/npc/voice_keeper_01"},
        });
}

TEST(ResourceLoad, FindsTemplates) {
    // The side and a trailing number are not part of the owner's folder, so sd_ally_abc_01 lies in
    // abc. Unlike the portraits, the moving illustration of keeper has a folder of its own instead
    // of npc. An effect starting with fx_char takes its first three words as folder, others lie
    // directly in FX.
    ExpectFound<Template>(
        ".template.json", "{}",
        {
            {R::GetSpineCharacter, "sd_ally_abc_01", "Characters/abc/sd_ally_abc_01"},
            {R::GetSpineCharacter, "sd_enemy_old_slime", "Characters/old_slime/sd_enemy_old_slime"},
            {R::GetCharacterSpineIllustImage, "abc", "Characters/abc/illustration_move_ally_abc_normal"},
            {R::GetCharacterSpineIllustImage, "keeper", "Characters/keeper/illustration_move_npc_keeper_normal"},
            {R::GetFx, "fx_char_abc_skill1", "FX/fx_char_abc/fx_char_abc_skill1"},
            {R::GetFx, "fx_common_hit", "FX/fx_common_hit"},
            {R::GetSubUI, "Dialog", "UI/SubUI/Dialog"},
        });
    // Two words are too few to form such a folder, so the result must simply be empty.
    EXPECT_FALSE(R::GetFx("fx_char"));
}

TEST(ResourceLoad, FacesComeFromTheirOwnPictureOrFromTheAtlas) {
    SetCast();
    const TempContent content;
    for (const char* path :
         {"abc/illustration_full_ally_abc_07.atlas/illustration_full_ally_abc_07_body",
          "abc/illustration_full_ally_abc_07.atlas/illustration_full_ally_abc_07",
          "npc/illustration_full_npc_owl.atlas/illustration_full_npc_owl_sad",
          "npc/illustration_full_npc_owl.atlas/illustration_full_npc_owl_body", "npc/illustration_full_npc_owl_none",
          "npc/illustration_half_npc_abc", "npc/illustration_half_npc_abc_smile"})
        content.Write(fmt::format("resources/Characters/{}.svg", path), Drawing);
    content.Pack();

    // Both the plain picture and the one ending in _body exist; the full illustration has to
    // choose _body, while an empty emotion chooses the plain one.
    EXPECT_EQ(R::GetCharacterFullIllustImage("abc")->GetName(), "illustration_full_ally_abc_07_body");
    EXPECT_EQ(R::GetCharacterEmotionImage("abc", "")->GetName(), "illustration_full_ally_abc_07");
    // A missing emotion gives nothing and does not fall back to another face.
    EXPECT_FALSE(R::GetCharacterEmotionImage("abc", "sad"));
    EXPECT_EQ(R::GetNPCCharacterImage("owl")->GetName(), "illustration_full_npc_owl_body");
    EXPECT_EQ(R::GetEmotionNPCCharacterImage("owl", "sad")->GetName(), "illustration_full_npc_owl_sad");
    // For full pictures "none" is an emotion like any other and here lies outside the atlas. For
    // half portraits it means the name without a suffix.
    EXPECT_EQ(R::GetEmotionNPCCharacterImage("owl", "none")->GetName(), "illustration_full_npc_owl_none");
    EXPECT_EQ(R::GetHalfPotraitImage("abc", "none")->GetName(), "illustration_half_npc_abc");
    EXPECT_EQ(R::GetHalfPotraitImage("abc", "smile")->GetName(), "illustration_half_npc_abc_smile");
}

TEST(ResourceLoad, FindsTheDemosCast) {
    // No temporary content is set up here, so these names must resolve in the content already
    // present.
    EXPECT_TRUE(R::GetCharacterSkeletion("sd_ally_rowan_normal"));
    EXPECT_TRUE(R::GetCharacterSkeletion("sd_enemy_slime"));
    EXPECT_TRUE(R::GetCharacterPotraitImage("slime"));
}

TEST(ResourceLoad, TheCacheKeepsHitsByTheBareName) {
    const TempContent content;
    content.Write("resources/Characters/slime/sd_enemy_slime.template.json", "{}");
    content.Pack();
    const Ref<ResourceLoad> cache = R::Instance();
    // The bare name holds no path, so it is found only after another loader has put the object
    // into the cache. This early miss must not be stored, or the later lookup would fail too.
    EXPECT_FALSE(cache->LoadObject("sd_enemy_slime"));
    EXPECT_TRUE(cache->LoadSpineCharacter("sd_enemy_slime"));
    EXPECT_TRUE(cache->LoadObject("sd_enemy_slime"));
    cache->Clear();
    EXPECT_FALSE(cache->LoadObject("sd_enemy_slime"));
}

TEST(ResUtil, LoadsByKindAndLogsAllButTheFrequentPaths) {
    const TempResources resources;
    for (const char* file : {"Notes/a.txt", "Notes/b.json", "Notes/c.other", "Data/serverlist.json"})
        resources.Write(file, "{}");
    const List<String> lines;
    // The lambda captures the list by value but both copies share their elements, so lines added
    // inside are visible to the check below.
    const Log::Listener listener(nullptr, [=](const LogLine& line) { lines.Add(line.text); });
    Log::AddListener(listener);

    EXPECT_TRUE(ResUtil::TLoad<TextAsset>("Data/serverlist"));
    EXPECT_TRUE(ResUtil::ALoad("Notes/a").As<TextAsset>());
    EXPECT_FALSE(ResUtil::AType("Notes/a", "Template"));
    // Only the .txt and .json files count as texts; c.other is left out.
    EXPECT_EQ(ResUtil::TAll<TextAsset>("Notes").Count(), 2);
    EXPECT_FALSE(ResUtil::ALoad("UI/UIShop"));
    // The quiet paths are matched with regard to case: UI/UIShop leaves no line but ui/uishop
    // does. Six loads thus give four lines, failed ones included.
    EXPECT_FALSE(ResUtil::TLoad<Sprite>("ui/uishop"));
    Log::RemoveListener(listener);
    EXPECT_THAT(lines, ElementsAre(EndsWith("] Res.ALoad: Notes/a"), EndsWith("] Res.AType: Notes/a"),
                                   EndsWith("] Res.TAll: Notes, type=TextAsset"),
                                   EndsWith("] Res.TLod: ui/uishop, type=Sprite")));
}

TEST(ResUtil, ReadsShippedTextsIntoAnErrorAndAText) {
    const TempFolder data;
    data.Write("conf/a.json", "灯");
    Folders::SetReadOnly(data.GetPath().string());
    const auto read = [](const String& file) {
        // The old entry must be replaced and not added to: the result is always two elements,
        // first the error and then the text, one of them empty.
        const List<String> result = {"left over"};
        const TaskHandle task = Tasks::Run(ResUtil::LoadTextFromStreaming(file, result));
        EXPECT_TRUE(StepWhileWaiting([&] { return !task.IsRunning(); }));
        return result;
    };
    // Each platform must give the same result, with backslashes or a leading slash in the path and
    // with text beyond ASCII.
    for (const Platform platform : EnumValues<Platform>()) {
        Device::SetPlatform(platform);
        EXPECT_THAT(read("conf\\a.json"), ElementsAre("", "灯"));
        EXPECT_THAT(read("/conf/b.json"), ElementsAre(Not(""), ""));
    }
    // The platform left over from the loop is the last of the enum, and this prefix is checked for
    // that one only.
    EXPECT_THAT(read("conf/b.json")[0].Str(), StartsWith("ReadEx: "));
}
