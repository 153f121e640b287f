/*
 * Goes through the effect and skill sound files and checks that what they name can be loaded,
 * giving the name or the line when it cannot.
 */
#include "engine/files/TextAsset.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Strings.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/content/ResourceLoad.h"
#include "game/player/skills/Data_SkillSound.h"

TEST(FigureFiles, NameOnlyEffectsThatAreThere) {
    const auto effects = DataManager_CharacterFx::Instance();
    effects->Init();
    // With no figures the loops below would pass without checking anything.
    ASSERT_FALSE(effects->GetCharacterNameList().IsEmpty());
    for (const String& figure : effects->GetCharacterNameList())
        for (const auto& [animation, data] : effects->GetDataByCharacterSDName(figure))
            for (const auto& row : data->FxInfoList) EXPECT_TRUE(ResourceLoad::GetFx(row->FxName)) << row->FxName;
}

TEST(FigureFiles, NameOnlySoundsThatASkillCanReach) {
    const List<Ref<TextAsset>> files = TextAsset::LoadAll("Data/SkillSound");
    ASSERT_FALSE(files.IsEmpty());
    for (const Ref<TextAsset>& file : files)
        for (const String& line : Strings::Split(Strings::Trim(file->GetText()), "\n")) {
            const auto sound = New<Data_SkillSound>(Strings::Split(line, ","));
            // Has to run before Resource is read, as the lookup needs the updated name.
            sound->UpdateResourceName();
            const String name = sound->Resource;
            // Names containing "voice" are looked up among the character voices, the others among
            // the skill sounds.
            EXPECT_TRUE(Strings::Contains(name, "voice") ? ResourceLoad::GetCharacterVoiceAudio(name)
                                                         : ResourceLoad::GetCharacterSkillAudio(name))
                << line;
        }
}
