// Patches for the client's own methods, loaded while it runs.

#include "engine/files/TextAsset.h"
#include "engine/script/ScriptEnvironment.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameFormula.h"
#include "game/core/start/ClientConfig.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/popups/UINumberPad.h"
#include "tests/game/hotpatch/Outcome.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Taps.h"

using enum MessageID;

namespace {

void Install(std::string_view source) {
    // A load takes the place of the patch before it, which is why Install("") gives the compiled
    // methods back.
    PatchManager::Load(Patch(source).ToBytes());
}

class MendingAScreen : public testing::Test {
protected:
    void Press(const String& key) {
        Tap(key);
        // Waits a tenth of a second longer than ButtonDelay, so that the delay of one press is
        // over before the next press or check.
        StepSeconds(UIButtonBase::ButtonDelay + 0.1f);
    }

    // The order of these members matters: the stage must exist before pad opens its popup on it,
    // and the bus log is there to hear what the opening sends.
    ScreenStage stage{DemoPlayer()};
    BusLog bus;
    const Ref<UINumberPad> pad =
        stage.OpenAsPopup(WindowUIName::NumberPad, {{Call_NumberPad_SetNumber, 15}})->GetComponent<UINumberPad>();
};

} // namespace

TEST(MendingTheGame, APriceAndItsReturn) {
    const int price = GameFormula::GetBoxUnlockJewel(100, 10, 90);
    ASSERT_LT(price, 0);
    // For 100, 10, 90 the patch computes 150 / 90 * -80 + 100, about -33, which is below 1 and
    // becomes 1. For 100, 10, 5 it is 150 / 90 * 5 + 100, about 108.3, cut to 108 by Conv_I4.
    Install(R"(.replace GameFormula::GetBoxUnlockJewel(Int32, Int32, Int32)
        Ldc_R4 150; Ldarg 0; Ldarg 1; Sub; Conv_R4; Div; Ldarg 1; Ldarg 2; Sub; Conv_R4; Mul
        Ldarg 0; Conv_R4; Add; Conv_I4; Stloc price
        Ldloc price; Ldc_I4 1; Bge fair; Ldc_I4 1; Stloc price
        fair: Ldloc price; Ret 1)");
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(100, 10, 90), 1);
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(100, 10, 5), 108);

    Install("");
    EXPECT_EQ(GameFormula::GetBoxUnlockJewel(100, 10, 90), price);
}

TEST(MendingTheGame, AProbeThatReadsAPrivateFieldAndOneThatCatches) {
    // In the first method Ldarg 0 is the config object, whose mname goes into the text. In the
    // second, the range ends where the handler begins; the Ret 1 before it keeps a successful read
    // from running into the handler.
    Install(R"(
        .replace ClientConfig::GetTextObj()
            Ldstr "patched {0}"; Ldarg 0; Ldfld ClientConfig::mname
            CallExtern String::Format(String, System.Object); Ret 1
        .replace ClientConfig::GetTextClz()
            from: Ldstr "/no/such/probe"; CallExtern Files::ReadText(String); Ret 1
            caught: CallExtern Error->GetMessage(); Ret 1
            .catch FileError from caught caught)");
    EXPECT_EQ(New<ClientConfig>()->GetTextObj(), "patched myname");
    EXPECT_THAT(ClientConfig::GetTextClz().Str(), testing::StartsWith("/no/such/probe"));
}

TEST(MendingTheGame, OneOverloadOfTwo) {
    // Only the overload that takes a list is replaced, so the call inside reaches the compiled one
    // for a single message and does not come back here. It passes on element 0 alone, which is why
    // Call_UI_Push is missing from the result.
    Install(R"(.replace MessageListener::AddListener(List<MessageID>)
        Ldarg 0; Ldarg 1; Ldc_I4 0; Ldelem_Any; CallExtern MessageListener->AddListener(MessageID); Ret 0)");
    const auto listener = GameObject::Create("Ear")->AddComponent<MessageListenerMockup>();
    listener->AddListener({Call_UI_Pop, Call_UI_Push});
    listener->AddListener(Call_Audio_Ready);
    EXPECT_THAT(TypeOf<MessageListener>().FindField("_messageList")->Get(listener).To<List<MessageID>>(),
                testing::ElementsAre(Call_UI_Pop, Call_Audio_Ready));
}

TEST_F(MendingAScreen, ItsHandlerWhichTheBusCallsThroughTheBase) {
    // __Base_OnMessage runs the parent's version first, as the compiled handler's name would lead
    // back into this patch. Messages other than the click skip to the end. For a click the digit
    // is taken from 9, so Key2 adds 7; the text is "7" and not "157", since the first digit does
    // not follow the 15 the pad opened with.
    Install(R"(.replace UINumberPad::OnMessage(MessageID, System.Object, System.Object)
        Ldarg 0; Ldarg 1; Ldarg 2; Ldarg 3
        CallExtern UINumberPad->__Base_OnMessage(MessageID, System.Object, System.Object)
        Ldarg 1; Ldc_I4 MessageID::Event_NumberPad_Click_Number; Bne_Un end
        Ldarg 0; Ldc_I4 9; Ldarg 3; Unbox_Any Int32; Sub; CallExtern UINumberPad->AddDigit(Int32)
        Ldarg 0; Ldfld UINumberPad::Name; CallExtern Component->GetGameObject()
        CallExtern GameObject->GetComponent[Label](); Ldstr "Mirrored"; CallExtern Label->SetText(String)
        end: Ret 0)");
    Press("Key2");
    EXPECT_EQ(pad->Number->GetText(), "7");
    EXPECT_EQ(pad->Name->GetText(), "Mirrored");

    // The open pad keeps its state when the patch goes: the compiled handler adds its 2 behind the
    // 7.
    Install("");
    Press("Key2");
    EXPECT_EQ(pad->Number->GetText(), "72");
}

TEST_F(MendingAScreen, OneOfTheButtonsThatShareATemplate) {
    // The replaced button sends the message of a number key with 4 in it, and the pad takes it as
    // a typed digit. Reset keeps its compiled method.
    Install(R"(.replace UINumberPad_Click_Delete::OnClickImpl()
        Ldarg 0; Ldc_I4 MessageID::Event_NumberPad_Click_Number; Ldc_I4 4; Box Int32
        CallExtern MessageListener->SendMessage(MessageID, System.Object); Ret 0)");
    Press("Delete");
    EXPECT_EQ(pad->Number->GetText(), "4");
    Press("Reset");
    EXPECT_EQ(pad->Number->GetText(), "0");
}

TEST_F(MendingAScreen, AMethodThatThrowsEndsOneDeliveryAndNoMore) {
    Install(R"(.replace UINumberPad::ConvertToNumber(); Ldstr "no number"; Newobj FormatError(String); Throw)");
    // The expected error is announced before the press that causes it; pc 3 is the Throw. The
    // popup must still close afterwards, which shows that the error stopped neither the bus nor
    // the pad.
    ExpectError({"FormatError", "(mi: 0, pc: 3) no number"});
    Press("Enter");
    EXPECT_EQ(bus.Count(Event_NumberPad_InputNumber), 0);
    Press("PopupClose");
    stage.Settle();
    EXPECT_FALSE(pad);
}

TEST(MendingTheGame, ACallbackOfAPatchFallsSilentWithItsComponent) {
    // The callback is made of a target and the number of a method. Answer therefore finds the
    // component in argument 0 and the caller's number in argument 1.
    Patch patch(R"(
        Ldarg 0; Ldc_I4 @Answer; Newobj Callback<Int32(Int32)>(System.Object, System.IntPtr); Ret 1
        .method Answer; Ldarg 1; Ret 1)");
    const Ref<GameObject> holder = GameObject::Create("Owner");
    const auto callback = patch.Run("Main", {holder->AddComponent<MessageListenerMockup>()}).To<Callback<int(int)>>();
    EXPECT_EQ(callback(3), 3);
    holder->Destroy();
    StepFrames();
    // With its target destroyed the callback no longer runs Answer and gives the default of its
    // result type, 0.
    EXPECT_EQ(callback(3), 0);
}

TEST(MendingTheGame, APatchReadsTableRows) {
    Patch patch(R"(
        CallExtern Table_Manager::Instance(); Ldc_I4 1001; CallExtern Table_Manager->GetData[Table_Item](Int32); Ret 1
        .method All; CallExtern Table_Manager::Instance(); CallExtern Table_Manager->GetDataList[Table_Item](); Ret 1)");
    EXPECT_EQ(patch.Run("Main").As<Table_Item>(), Table_Manager::Instance()->GetData<Table_Item>(1001));
    EXPECT_EQ(patch.Run("All").AsObject().As<UntypedList>()->Count(),
              Table_Manager::Instance()->GetDataList<Table_Item>().Count());
}

TEST(MendingTheGame, APatchNamesGenericMethods) {
    const auto root = GameObject::Create("Root");
    const auto child = GameObject::Create("Child", root);
    const auto image = root->AddComponent<Image>();
    const auto label = child->AddComponent<Label>();
    // The label now sits on an inactive object, so the searches downwards need IncludeInactive to
    // find it.
    child->SetActive(false);

    const std::string search = "Ldc_I4 Search::IncludeInactive; CallExtern ";
    // Type arguments stand in square brackets after the method's name. The image is on the root
    // and the label on its child, so looking for an Image below the label gives null, while
    // looking upwards gives the root's.
    const std::pair<std::string, Any> cases[] = {
        {"Ldarg 0; " + search + "GameObject->GetComponentInChildren[Label](Search)", label},
        {"Ldarg 1; " + search + "Component->GetComponentInChildren[Image](Search)", nullptr},
        {"Ldarg 1; CallExtern Component->GetComponentInParent[Image]()", image},
        {"Ldarg 0; CallExtern GameObject->GetOrAddComponent[Image]()", image},
        {"Ldarg 0; CallExtern GameObject->GetComponents[Graphic](); Ldc_I4 0; Ldelem_Ref", image},
        {"Ldarg 0; " + search +
             "GameObject->GetComponentsInChildren[Label](Search)"
             "; Ldc_I4 0; CallExtern List<Label>->get_Item(Int32)",
         label},
        {search + "Scenes::FindComponents[Label](Search); Ldlen", 1},
        {"Ldstr \"Call_UI_Pop\"; CallExtern GameUtil::StringToEnum[MessageID](String)", int(Call_UI_Pop)},
        {"CallExtern GameUtil::GetListOfEnum[Search](); Ldlen", 2},
        {"Ldstr \"Data/serverlist\"; CallExtern ResUtil::TLoad[TextAsset](String)", TextAsset::Load("Data/serverlist")},
        {"CallExtern Table_Manager::Instance(); CallExtern Table_Manager->GetLastData[Table_Item]()",
         Table_Manager::Instance()->GetLastData<Table_Item>()},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(Patch(source + "; Ret 1").Run("Main", {root, label}), expected) << source;
}

TEST_F(MendingAScreen, APatchAddsTheFirstHandlerWhichEqualsTheCompiledOne) {
    Patch patch(R"(
        Ldarg 0; CallExtern Component->GetComponent[Button](); Ldfld Button::Clicked
        Ldarg 1; Ldftn GameObject->Destroy(); Newobj Callback<Void()>(System.Object, System.IntPtr)
        CallExtern List<Callback<Void()>>->Add(Callback<Void()>); Ret 0)");
    const auto button = GameObject::Create("Button")->AddComponent<Button>();
    const auto doomed = GameObject::Create("Doomed");
    patch.Run("Main", {button->GetTransform(), doomed});
    ASSERT_EQ(button->Clicked.GetHandlers().Count(), 1);

    // The method is the same but the target is another object, so nothing may be removed. Only the
    // pair of doomed and Destroy equals the callback that the patch built.
    button->Clicked.Remove(button->GetGameObject(), &GameObject::Destroy);
    EXPECT_EQ(button->Clicked.GetHandlers().Count(), 1);
    button->Clicked.Remove(doomed, &GameObject::Destroy);
    EXPECT_EQ(button->Clicked.GetHandlers().Count(), 0);
}

TEST_F(MendingAScreen, AScriptReadsARowAndOpensAScreenAndADialog) {
    New<ScriptEnvironment>()->Run(R"(
        local potion = Table_Manager.Instance():GetData(Table_Item, 1001)
        UIFunctions.OpenPopup("UINumberPad", {{MessageID.Call_NumberPad_SetNumber, potion.id}})
        UIFunctions.ShowOKDialog("Mended"))",
                                  "mend");
    stage.Settle();
    // The last number set must be the id of the row the script read, not the 15 from the fixture.
    EXPECT_EQ(bus.Last(Call_NumberPad_SetNumber), Any(1001));
    EXPECT_EQ(stage.GetScreens().Count(), 2);
    EXPECT_EQ(stage.GetDialogs().Count(), 1);
}
