/*
 * Checks that the demo's content holds the pictures and skeletons that its tables name, and that
 * they fit together. The names come from the table rows, go through ResourceLoad, and what comes
 * back is tested for presence, size, bones and animations. The fixture gives each test a fresh
 * canvas with a blue ground. Two tests also put figures on it, advance or reset them by hand and
 * take pictures.
 */
#include "engine/anim/Skeleton.h"
#include "game/content/ResourceLoad.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/engine/draw/Stage.h"

namespace {

constexpr const char* Emotions[] = {"", "joy", "angry", "sad", "surprise"};

// A loop over an empty table would pass without testing anything, so an empty table counts as a
// failure here.
template <class Row>
List<Ref<Row>> AllOf() {
    const List<Ref<Row>> rows = Table_Manager::Instance()->GetDataList<Row>();
    EXPECT_FALSE(rows.IsEmpty());
    return rows;
}

String SmallHero(const String& key) {
    return fmt::format("sd_ally_{}_normal", key);
}

// An enemy with the key "wolf" gives "sd_enemy_wolf", or "sd_ally_wolf_normal" if its monster_type
// is 1. That second form can repeat a hero's name, and several enemies can share a key, so an
// enemy's name is added only if it is new.
List<String> GetSmallFigureNames() {
    List<String> names;
    for (const auto& hero : AllOf<Table_Character>()) names.Add(SmallHero(hero->image_key));
    for (const auto& enemy : AllOf<Table_Enemy>()) {
        const String key = enemy->image_key;
        const String name = enemy->monster_type == 1 ? SmallHero(key) : String(fmt::format("sd_enemy_{}", key));
        if (!names.Contains(name)) names.Add(name);
    }
    return names;
}

class Cast : public testing::Test {
protected:
    // The canvas is declared further down but exists already, as members are initialised before
    // the constructor's body runs.
    Cast() { AddBlock(canvas, {0.21f, 0.23f, 0.46f}, {-640, -360, 1280, 720}); }

    Ref<GameObject> canvas = AddCanvas();
};

} // namespace

TEST_F(Cast, EveryPictureThatTheTablesNameIsThere) {
    for (const auto& hero : AllOf<Table_Character>())
        for (const auto load : {ResourceLoad::GetCharacterPotraitImage, ResourceLoad::GetCharacterIllustImage,
                                ResourceLoad::GetZovurariPieceImage, ResourceLoad::GetZovurariTokenImage})
            EXPECT_TRUE(load(hero->image_key)) << hero->image_key;
    for (const auto& enemy : AllOf<Table_Enemy>())
        for (const auto load : {ResourceLoad::GetCharacterPotraitImage, ResourceLoad::GetCharacterIllustImage})
            EXPECT_TRUE(load(enemy->image_key)) << enemy->image_key;
    // A skill may leave either name empty; only a name that is given has to load.
    for (const auto& skill : AllOf<Table_Skill_info>())
        for (const String& name : {skill->skill_card_image, skill->skill_icon_image})
            EXPECT_TRUE(name.IsEmpty() || ResourceLoad::GetSkillImage(name)) << name;
    for (const auto& gear : AllOf<Table_Equipment>())
        EXPECT_TRUE(ResourceLoad::GetIcon(gear->equip_image_name)) << gear->equip_image_name;
}

TEST_F(Cast, EveryHeroHasAMovingIllustrationAndFacesThatFitTheStillOne) {
    for (const auto& hero : AllOf<Table_Character>()) {
        SCOPED_TRACE(hero->image_key);
        const Ref<Sprite> body = ResourceLoad::GetCharacterFullIllustImage(hero->image_key);
        for (const char* emotion : Emotions) {
            const Ref<Sprite> face = ResourceLoad::GetCharacterEmotionImage(hero->image_key, emotion);
            // The length of the difference covers width and height at once, so a face that is off
            // in either one fails.
            EXPECT_LT((face->GetSize() - body->GetSize()).Length(), 0.01f) << emotion;
        }
        const auto moving = Instantiate<Skeleton>(ResourceLoad::GetCharacterSpineIllustImage(hero->image_key), canvas);
        EXPECT_TRUE(moving->GetData()->HasAnimation("Idle"));
        for (const char* bone : {"UI_Top", "UI_Middle", "UI_Bottom"}) EXPECT_TRUE(moving->FindBone(bone)) << bone;
    }
}

TEST_F(Cast, TheKeeperStandsAtTheSamePlaceStillAndMoving) {
    EXPECT_TRUE(ResourceLoad::GetCharacterPotraitImage("keeper"));
    for (const char* emotion : Emotions) {
        EXPECT_TRUE(ResourceLoad::GetHalfPotraitImage("keeper", emotion)) << emotion;
        EXPECT_TRUE(ResourceLoad::GetEmotionNPCCharacterImage("keeper", emotion)) << emotion;
    }

    // The still picture has its middle at x = -680 + 720 / 2 = -320 and the skeleton is moved to
    // 280, which is 600 further right. The points compared below, -350 and 250, are also 600
    // apart, so both lie on the same spot of the figure. Moving one of the two means moving its
    // point as well.
    constexpr Rect Left = {-680, -360, 720, 720};
    AddAt<Image>(canvas, Left)->Sprite = ResourceLoad::GetNPCCharacterImage("keeper");
    AddAt<Image>(canvas, Left)->Sprite = ResourceLoad::GetEmotionNPCCharacterImage("keeper", "joy");
    const auto moving = Instantiate<Skeleton>(ResourceLoad::GetCharacterSpineIllustImage("keeper"), canvas);
    moving->GetTransform()->SetAnchoredPosition({280, 0});
    // The tracks are cleared first, so that no animation can move the bones again after the reset.
    moving->ClearTracks();
    moving->ResetPose();

    const Picture picture = TakePicture("cast-keeper");
    for (const float y : {150, -150, -250}) // brow, robe and hem
        EXPECT_THAT(picture.At(250, y), IsColor(picture.At(-350, y), 0.05f)) << y;
}

TEST_F(Cast, EverySmallFigurePlaysWhatABattleAsks) {
    List<Ref<Skeleton>> figures;
    int hits = 0;
    for (const String& name : GetSmallFigureNames()) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(ResourceLoad::GetSpineCharacter(name));
        const int place = figures.Count();
        // Eight figures stand in a row. Place 9 is the second in the second row, at x = 156 - 550
        // = -394 and y = 150 - 240 = -90.
        const auto figure = AddAt<Skeleton>(canvas, {place % 8 * 156.0f - 550, 150 - place / 8 * 240.0f, 0, 0});
        figure->SetData(ResourceLoad::GetCharacterSkeletion(name));
        figure->SetSkin("skin01");
        // All figures count into the same variable, which is set back to 0 before each animation.
        figure->Signalled.Add({figure, [&](const auto&, const String& event) { hits += event == "hit"; }});
        for (const char* bone : {"root", "Fix_Body", "UI_Body", "UI_Head_top", "UI_Head_front", "Projectile_Pos_1"})
            EXPECT_TRUE(figure->FindBone(bone)) << bone;
        figures.Add(figure);
    }

    for (const std::string name :
         {"Idle",        "Stand",      "Run",       "Dashrun", "Dashrun_Back", "Dash_1",  "Dash_2",  "Dash_Back_1",
          "Dash_Back_2", "Damage",     "Condition", "Skill_1", "Skill_1_2",    "Skill_2", "Skill_3", "RSkill_Start",
          "RSkill_Play", "RSkill_End", "Appear",    "Dead",    "Win",          "Lose"}) {
        SCOPED_TRACE(name);
        hits = 0;
        for (const Ref<Skeleton>& figure : figures) {
            // A missing animation ends the test here, since the next lines play it and ask for its
            // duration.
            ASSERT_TRUE(figure->GetData()->HasAnimation(name));
            figure->Play(name);
            // The picture is taken at seven tenths of the animation, in the middle of the movement
            // rather than at its end.
            figure->Advance(figure->GetData()->GetDuration(name) * 0.7f);
        }
        TakePicture("cast-" + name);
        // Advancing further lets a hit that comes after the moment of the picture be counted too.
        for (const Ref<Skeleton>& figure : figures) figure->Advance(10);
        // Skill_1, Skill_1_2, Skill_2, Skill_3 and RSkill_Start need as many hits as there are
        // figures, the others none. RSkill_Play and RSkill_End do not begin with "Skill" and so
        // belong to the others. Only the total is compared: with 12 figures, Skill_1 must give 12.
        EXPECT_EQ(hits, name.starts_with("Skill") || name == "RSkill_Start" ? figures.Count() : 0);
    }
}
