/*
 * Plays the desktop's part against the remote inspection tool and checks what it answers and what
 * it changes in the scene. Call sends one serialized RPC under the player's message id; the tool's
 * answers come back under the editor's id, where Hear turns them into text, and Call returns them.
 * Upload and Change are Call with one method's arguments filled in, and `last` keeps the typed
 * first argument for tests that need more than text. Tests that address objects by path first ask
 * for OnUpdateGameObject, since before that OnUpdateInspector answers nothing.
 */
#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "game/devtools/remote/InspectorData.h"
#include "game/devtools/remote/MoxtorLoader.h"
#include "game/devtools/remote/MoxtorPlayerServer.h"
#include "game/devtools/remote/MoxtorRuntimeGUI.h"
#include "tests/game/devtools/remote/fixtures/Lantern.h"
#include "tests/support/ChildServer.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Overlays.h"

using namespace Ostrel::Moxtor;
using Lamplight::Keeper;
using Lamplight::Lantern;
using Ostrel::Moxtor::Internal::MessagePack;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

/// The started tool, with the test as the desktop on the editor's channel.
class RemoteTool : public testing::Test {
protected:
    // By socket convention port 0 leaves the choice to the system. The listener has to be in place
    // before the first Call, or its answers would go unheard.
    RemoteTool() {
        Application::SetSetting("remote-port", "0");
        EditorChannel::Register(StaticTools::EDITOR_MESSAGE_ID,
                                {nullptr, [this](const Bytes& message) { Hear(message); }});
    }

    // Both events are static, so a subscriber left behind would be called in later tests too.
    ~RemoteTool() override {
        FileHandler::OnUploadFile.Clear();
        FileHandler::OnFinishedUpload.Clear();
    }

    /// Gives what the device has called in return, as "Name first|second"; a failure comes without its stack.
    std::vector<std::string> Call(const String& name, const List<Any>& args = {}) {
        // The tool starts on first use, which lets a test prepare files, settings or the clock
        // beforehand. No frame is stepped between sending and returning, so an answer counts only
        // if it is given while Send runs. The exchange leaves the list empty for the next call.
        if (!MoxtorPlayerServer::Instance()) MoxtorLoader::StartMoxtor();
        EditorChannel::Send(StaticTools::PLAYER_MESSAGE_ID, BaseJsonRpcEndpoint::SerializeRpcCall(name, args));
        return std::exchange(_heard, {});
    }

    // Chunks of a file count up from 1; 0 ends the file and -1 abandons it. Both come without data
    // in these tests.
    std::vector<std::string> Upload(const String& path, int chunk, std::string_view data = "") {
        return Call("OnFileHandle", {path, chunk, ToBytes(data)});
    }

    // The message names the object by its path, the component by its instance id and the member by
    // a dotted path such as "Wick.Length" or "Marks.3". typeName tells the tool what the value is
    // meant to be.
    std::vector<std::string> Change(const String& member, const Any& value, const String& typeName) {
        const auto data = New<PropertyData>("", value, typeName, PropertyType::Field, false, false);
        return Call("OnChangeProperty", {"Hall/Lamp", member, lantern->GetInstanceId(), data});
    }

    // Upload paths are relative to this folder too: what is uploaded as "reload/persist/a" is
    // found at InToolFolder("reload/persist/a").
    static String InToolFolder(const String& path) { return Files::Join(Folders::GetWritable(), "moxtor/" + path); }

    // These are initialised in the order written, before the constructor's body, and each needs
    // the one before: the lamp belongs to the hall, hence "Hall/Lamp", and the lantern sits on the
    // lamp.
    Ref<Scene> hall = Scenes::Create("Hall");
    Ref<GameObject> lamp = GameObject::Create("Lamp");
    Ref<Lantern> lantern = lamp->AddComponent<Lantern>();
    Any last; // the first argument of the last call

private:
    // The first byte tells the kind of message and is skipped. The rest is an RpcDescription whose
    // arguments were each packed on their own, so each needs a second read. A failure's stack is
    // its argument 1 and is removed before the others are turned into text.
    void Hear(const Bytes& message) {
        const auto call = MessagePack::Read(AsText(message).substr(1), TypeOf<RpcDescription>()).To<RpcDescription>();
        if (call->MethodName == "OnCaughtException") call->Args.RemoveAt(1);
        // Reading as Any lets a record's own type name decide its class, so tests can cast `last`
        // to it. This relies on calls from the device having at least one argument.
        last = MessagePack::Read(AsText(call->Args[0]), TypeOf<Any>());
        std::vector<std::string> texts;
        for (const Bytes& arg : call->Args) texts.push_back(MessagePack::Read(AsText(arg), TypeOf<Any>()).ToString());
        _heard.push_back(fmt::format("{} {}", call->MethodName, fmt::join(texts, "|")));
    }

    std::vector<std::string> _heard;
};

// Matches exactly one answer. A failure with a cause sends a further call for the cause, so it
// would not match.
const auto Fails = ElementsAre(StartsWith("OnCaughtException (0)"));

} // namespace

// The fixture's Lamp and the one made here share a name and a place. The second gets the suffix
// ___1, and its child is reached through that path, so edits cannot land on the wrong lamp.
TEST_F(RemoteTool, ObjectsOfOneNameGetPathsOfTheirOwn) {
    const Ref<GameObject> flame = GameObject::Create("Flame", GameObject::Create("Lamp"));
    EXPECT_THAT(Call("OnUpdateInspector", {"Hall/Lamp"}), IsEmpty()) << "there has been no tree yet";
    Call("OnUpdateGameObject");
    const auto scenes = last.To<List<Any>>();
    EXPECT_EQ(scenes[0].To<SceneData>()->GameObjectList[0]->Name, "MoxtorRuntime");
    EXPECT_EQ(scenes[1].To<SceneData>()->GameObjectList[1]->ChildList[0]->Path, "Hall/Lamp___1/Flame");

    Call("OnEnableGameObject", {"Hall/Lamp___1/Flame", false});
    Call("OnChangeLayer", {"Hall/Lamp___1/Flame", 8});
    EXPECT_FALSE(flame->IsActive());
    EXPECT_EQ(flame->GetLayer(), 8);

    // The tree is not asked for again, so the path is one the desktop still holds while its object
    // is gone. It must not slide over to the other Lamp: the inspector gets a popup, and an edit
    // logs an error and is answered with OnDisplayAllGO.
    lamp->Destroy();
    StepFrames();
    EXPECT_THAT(Call("OnUpdateInspector", {"Hall/Lamp"}),
                ElementsAre("OnErrorPopup failed to update inspector, target is null..."));
    ExpectError("There is no object at Hall/Lamp");
    EXPECT_THAT(Change("Hours", 1, "Int32"), ElementsAre(StartsWith("OnDisplayAllGO")));
}

// The wick is made its own Spare, so a listing that followed references without end would never
// return. It comes out with a single child.
TEST_F(RemoteTool, TheInspectorShowsWhatCanBeEdited) {
    lantern->Wick->Spare = lantern->Wick;
    lantern->Hook = lamp;
    lantern->SetEnabled(false);
    lamp->SetLayer(5);
    Call("OnUpdateGameObject");
    Call("OnUpdateInspector", {"Hall/Lamp"});
    lantern->Wick->Spare = nullptr;

    const auto view = last.To<InspectorData>();
    EXPECT_EQ(view->Layer->GetOptions()[view->Layer->GetSelected()], "5: UI");
    EXPECT_FALSE(view->ComponentDatas[0]->CanBeDisabled);
    const Ref<ComponentData> shown = view->ComponentDatas[1];
    EXPECT_TRUE(shown->CanBeDisabled && !shown->Enabled);

    const List<Ref<PropertyData>> members = shown->PropertyDatas;
    std::vector<std::string> lines;
    for (const Ref<PropertyData>& member : members)
        lines.push_back(
            fmt::format("{} {} {} {}", int(member->PType), member->Name, member->TypeName, member->ChildList.Count()));
    // Each line holds the kind of member, its name, its type and its number of children.
    // Brightness, which has a getter, is of kind 1 and the others of kind 0. Hook was set above
    // and still has no line, so a reference to an object is not offered for editing.
    ASSERT_THAT(lines, ElementsAre("1 Brightness Single 0", "0 Hours Int32 0", "0 Marks List 10", "0 Burns Fuel 0",
                                   "0 Tint Color 0", "0 cullingMask Int32 0", "0 Wick UserDefine 1", "0 Rim Vector4 0",
                                   "0 Pane Rect 0"));
    EXPECT_EQ(members[2]->ChildList[9]->ToString(), "Element[9] = 2");
    EXPECT_THAT(members[3]->Value.To<EnumData>()->GetOptions(), ElementsAre("Oil", "Wax"));
    // A choice is made by its position in the options, but GetValue gives the enum's own number:
    // position 0, Oil, is 3.
    members[3]->Value.To<EnumData>()->ChangeSelected(0);
    EXPECT_EQ(members[3]->GetValue(), Any(3));
    // The mask offers one option for each of its 32 bits. Its value 32 is 1 << 5, so only bit 5 is
    // set.
    EXPECT_EQ(members[5]->Value.To<MaskData>()->GetOptions().Count(), 32);
    EXPECT_EQ(members[5]->GetValue(), Any(32));
}

TEST_F(RemoteTool, AnEditReachesTheMemberThatItNamesAndNoOther) {
    Call("OnUpdateGameObject");
    Change("Brightness", 1, "Single");
    Change("Marks.3", 9, "Int32");
    Change("Wick.Length", 6, "UInt16");
    Change("Tint", New<ColorData>(Color::Black), "Color");
    EXPECT_EQ(lantern->GetBrightness(), 1);
    // IndexOf finds the first 9, so this also shows that no earlier mark was overwritten.
    EXPECT_EQ(lantern->Marks.IndexOf(9), 3);
    EXPECT_EQ(lantern->Wick->Length, 6);
    EXPECT_EQ(lantern->Tint, Color::Black);

    // The first two names are passed over in silence, while the misfits, such as a word where an
    // index belongs, are reported as failures. Each attempt would write 0, so Hours at 8 and
    // Brightness at 1 show that nothing was written.
    for (const char* nothing : {"Handle.Hours", "_brightness"}) EXPECT_THAT(Change(nothing, 0, "Int32"), IsEmpty());
    for (const char* misfit : {"Marks.15", "Marks.first", "Wick.Spare.Length", "Year", "Maker"})
        EXPECT_THAT(Change(misfit, 0, "Int32"), Fails) << misfit;
    EXPECT_EQ(lantern->Hours, 8);
    EXPECT_EQ(lantern->GetBrightness(), 1);
}

TEST_F(RemoteTool, TheDesktopsFormsBecomeWhatTheEngineHasForThem) {
    Call("OnUpdateGameObject");
    // Color32 holds a byte for each part: 0.2 becomes 0.2 * 255 = 51 and comes back as 51 / 255 =
    // 0.2, while 2 is cut to the highest value and comes back as 1.
    const auto orange = New<Color32Data>(Color{2, 0.2f, 0, 1});
    EXPECT_EQ(orange->G, 51);
    Change("Tint", orange, "Color32");
    Change("Rim", New<Vector4Data>(Vector3{1, 2, 3}, 4), "Vector4");
    // Bounds are kept by their centre: a corner at 1, 2 and a size of 4, 6 give 1 + 4 / 2 = 3 and
    // 2 + 6 / 2 = 5. The way back must restore the corner. Bounds made from nothing are refused
    // below.
    const auto box = New<BoundsData>(Rect{1, 2, 4, 6});
    EXPECT_EQ(box->Center->Data2Vector3(), (Vector3{3, 5, 0}));
    Change("Pane", box, "Bounds");
    EXPECT_EQ(lantern->Tint, (Color{1, 0.2f, 0, 1}));
    EXPECT_EQ(lantern->Rim, (Insets{1, 2, 3, 4}));
    EXPECT_EQ(lantern->Pane, (Rect{1, 2, 4, 6}));
    EXPECT_THAT(Change("Pane", New<BoundsData>(), "Bounds"), Fails);
}

TEST(QuaternionData, TurnsAsTheEngineDoes) {
    // A turn by 90 degrees about z has z = sin(45°), the root of one half.
    EXPECT_NEAR(New<QuaternionData>(Vector3{0, 0, 90})->z, std::sqrt(0.5f), 1e-6f);
    EXPECT_EQ(New<QuaternionData>()->Data2Quaternion(), Vector3());

    // Different angles can mean the same turn, as 200 and -160 degrees about z do. So the angles
    // are not compared, only where each turn takes one point.
    const auto turned = [](Vector3 degrees) { return Matrix::Place({}, degrees, {1, 1, 1}).Apply({1, 2, 3}); };
    for (const Vector3 degrees : {Vector3{0, 0, 200}, {20, 130, -40}, {120, 10, 5}, {90, 30, 10}, {-90, 30, 10}}) {
        const auto data = New<QuaternionData>(degrees);
        // A quaternion multiplied by any number but 0 stands for the same turn. The factor -3
        // checks that reading back depends on neither unit length nor sign.
        for (float* part : {&data->x, &data->y, &data->z, &data->w}) *part *= -3;
        const Any back = New<PropertyData>("", data, "Quaternion", PropertyType::Field, false, false)->GetValue();
        EXPECT_LT((turned(back.To<Vector3>()) - turned(degrees)).Length(), 0.01f) << degrees.x;
    }
}

// The member "sharedMaterial" stands for the graphic's look, and the name inside the data picks
// the part. Names that are no such part, like Gloss or even the image's own SortingOrder, are
// dropped without an answer.
TEST_F(RemoteTool, AGraphicIsEditedAsAMaterial) {
    const auto image = lamp->AddComponent<Image>();
    const auto raw = lamp->AddComponent<RawImage>();
    Call("OnUpdateGameObject");
    const auto edit = [&](const Ref<Graphic>& graphic, const String& name, const Any& value, const String& typeName) {
        const auto data = New<PropertyData>(name, value, typeName, PropertyType::Field, false, false);
        EXPECT_THAT(Call("OnChangeProperty", {"Hall/Lamp", "sharedMaterial", graphic->GetInstanceId(), data}),
                    IsEmpty());
    };
    edit(image, "Color", New<ColorData>(Color::Black), "Color");
    edit(image, "Alpha", 0.5f, "Single");
    edit(image, "SortingOrder", 3, "Int32");
    edit(image, "Gloss", 0.5f, "Single");
    EXPECT_EQ(image->GetColor(), Color::Black.WithAlpha(0.5f));
    EXPECT_EQ(image->SortingOrder, 0);

    // A picture is sent by its bare name and matched against the end of the path of what is
    // already loaded. Until the sprite has been loaded, the edit leaves the image without one.
    edit(image, "Sprite", "mine", "Texture");
    EXPECT_FALSE(image->Sprite) << "it is not loaded";
    const Ref<Sprite> mine = Sprite::Load("StoryImages/Backgrounds/mine");
    ASSERT_TRUE(mine);
    edit(image, "Sprite", "mine", "Texture");
    edit(raw, "Texture", "mine", "Texture");
    EXPECT_EQ(image->Sprite, mine);
    EXPECT_EQ(raw->Texture, mine->GetTexture());
}

TEST_F(RemoteTool, AHandlersFailureGoesToThePeer) {
    EXPECT_THAT(Call("DoSomethingWrong"), ElementsAre("OnCaughtException (0)this exception is intentionally thrown"));
    // Fail throws "outer" with "inner" as its cause. The number is the depth within one report, so
    // the answers are a report of outer with its cause at 1, then a second report for inner alone.
    MoxtorPlayerServer::Instance()->RegisterRpcHandler(New<Keeper>());
    EXPECT_THAT(Call("Fail"),
                ElementsAre("OnCaughtException (0)outer", "OnCaughtException (1)inner", "OnCaughtException (0)inner"));
}

TEST_F(RemoteTool, AFileArrivesInChunksAndItsSubscribersAreHeard) {
    // Chunk 1 always begins the file anew, so this text must be gone from the result. What counts
    // is "a" followed by "bc", and the sum acknowledged at the end is the MD5 of "abc".
    Upload("new/a", 1, "an earlier attempt");
    EXPECT_THAT(
        Upload("new/a", 1, "a"),
        ElementsAre(StartsWith("OnMissingCustomCallback OnUploadFile,OnFinishedUpload|"), "OnAckChunk new/a|1|"));
    EXPECT_THAT(Upload("new/a", 2, "bc"), ElementsAre("OnAckChunk new/a|2|"));
    EXPECT_THAT(Upload("new/a", 0), ElementsAre(StartsWith("OnMissingCustomCallback OnUploadFile|file new/a uploaded"),
                                                "OnAckChunk new/a|0|900150983cd24fb0d6963f7d28e17f72"));
    // The file has been ended, so a further chunk has nothing to be added to.
    EXPECT_THAT(Upload("new/a", 3, "d"), Fails);
    EXPECT_THAT(Call("OnFinishedUploadAll", {0}), ElementsAre(StartsWith("OnMissingCustomCallback OnFinishedUpload|")));
    // Downloads start one folder higher than uploads, hence the leading "moxtor". Either slash
    // separates folders.
    Call("DownloadSmallSingleFile", {1, "moxtor\\new/a"});
    EXPECT_EQ(AsText(last.To<SmallFileStruct>()->Content), "abc");

    const auto keeper = New<Keeper>();
    // The first subscriber throws and has no owner to be named by. It is reported as unnamed, and
    // the second is still called.
    FileHandler::OnUploadFile.Add({nullptr, [](const String&, const String&, String&) -> int { throw Error("no"); }});
    FileHandler::OnUploadFile.Add({keeper, &Keeper::Accept});
    FileHandler::OnFinishedUpload.Add({keeper, &Keeper::Refuse});
    Upload("b", 1);
    EXPECT_THAT(Upload("b", 0), ElementsAre("OnErrorPopup File: b, method: (unnamed) failed ! (no) (Error code: 2)",
                                            "OnInfo File: b, method: Accept success!", StartsWith("OnAckChunk b|0|")));
    EXPECT_THAT(Call("OnFinishedUploadAll", {0}), ElementsAre("OnAck 7|method: Refuse failed!(new/a)"));

    // Abandoning a file is only logged, with no answer to the desktop, and it closes the file: the
    // next chunk fails.
    Upload("c", 1);
    ExpectError("Upload Stop！");
    EXPECT_THAT(Upload("c", -1), IsEmpty());
    EXPECT_THAT(Upload("c", 2), Fails);
}

TEST_F(RemoteTool, NoPathLeavesItsFolder) {
    const String secret = Files::Join(Folders::GetUser(), "secret");
    Files::WriteText(secret, "mine");
    // The paths are an absolute one, climbs with either slash, one that first goes down into a
    // folder, and an empty one. Both directions are tried: an upload must fail, and a download
    // must bring a record without content.
    for (const String& path : List<String>{secret, "../secret", "../../secret", "a\\..\\..\\..\\secret", ""}) {
        EXPECT_THAT(Upload(path, 1, "yours"), testing::Contains(StartsWith("OnCaughtException"))) << path;
        Call("DownloadSmallSingleFile", {1, path});
        EXPECT_FALSE(last.To<SmallFileStruct>()->Content) << path;
    }
    EXPECT_EQ(Files::ReadText(secret), "mine");
}

TEST_F(RemoteTool, UploadsLastOnlyAsLongAsTheBuild) {
    // Lets the tool settle its folder for this build before files are put there. A start then
    // empties reload/temp and spares reload/persist; only a different id in buildGuid.txt removes
    // the latter.
    FileHandler::TryResetMoxtorDirectory();
    for (const char* file : {"reload/persist/a", "reload/temp/a"}) Files::WriteText(InToolFolder(file), "");
    MoxtorLoader::StartMoxtor();
    EXPECT_TRUE(Files::Exists(InToolFolder("reload/persist/a")));
    EXPECT_FALSE(Files::Exists(InToolFolder("reload/temp/a")));

    Files::WriteText(InToolFolder("buildGuid.txt"), "another");
    FileHandler::TryResetMoxtorDirectory();
    EXPECT_FALSE(Files::Exists(InToolFolder("reload/persist/a")));
    EXPECT_EQ(Files::ReadText(InToolFolder("buildGuid.txt")), Application::GetBuildId());

    Files::WriteText(InToolFolder("reload/persist/a"), "");
    Call("ClearAllUploadedFiles");
    EXPECT_FALSE(Files::Exists(InToolFolder("reload/persist/a")));
    // An upload must work again after the clearing, and the next reset must not take the clearing
    // for a change of build, or this file would go too.
    Upload("reload/persist/a", 1);
    FileHandler::TryResetMoxtorDirectory();
    EXPECT_TRUE(Files::Exists(InToolFolder("reload/persist/a")));
}

TEST_F(RemoteTool, DiscoveryAndReportsGoWhereTheSettingsSay) {
    // The peer prints its port, then the path and body of each request, and answers with status
    // 500. The registration time is set even so.
    const ChildServer peer({"node", "-e", R"(
        const server = require('http').createServer((request, response) => request.on('data', body => {
            console.log(request.url, `${body}`);
            response.writeHead(500).end();
        })).listen(0, '127.0.0.1', () => console.log(`${server.address().port}`)))"});
    // The addresses must be set before the start, which sends the registration.
    for (const char* service : {"remote-discovery", "remote-reports"})
        Application::SetSetting(service, fmt::format("127.0.0.1:{}", peer.GetPort()));
    MoxtorLoader::StartMoxtor();
    ASSERT_TRUE(StepWhileWaiting([] { return MoxtorPlayerServer::Instance()->DiscoverRegisterTime != "null"; }));
    EXPECT_THAT(peer.GetOutput(), HasSubstr(R"(/register/__mirel__ {"DeviceId":")" + Device::GetUniqueId().Str()));

    MoxtorSettings::Instance->allowUploadUsageData = false;
    StaticTools::UDataReporter()->Report("unwanted", nullptr);
    MoxtorSettings::Instance->allowUploadUsageData = true;
    // Sent after the unwanted report, so once this one has arrived, the absence of the other means
    // that it was held back. The event gains the prefix "moxtor_", and the tool's own product name
    // wins over the one given here.
    StaticTools::UDataReporter()->Report("open", {{"product", "mine"}});
    ASSERT_TRUE(StepWhileWaiting([&] { return peer.GetOutput().find("moxtor_open") != std::string::npos; }));
    EXPECT_THAT(peer.GetOutput(),
                HasSubstr(R"(/pushlog {"event":"moxtor_open","parameters":"{\"product\":\"Moxtor\")"));
    EXPECT_THAT(peer.GetOutput(), testing::Not(HasSubstr("unwanted")));
}

TEST_F(RemoteTool, QuickTapsOpenThePanelAndANoticeLastsThreeSeconds) {
    WallClock::Set(DateTime::FromParts(2024, 5, 1));
    MoxtorLoader::StartMoxtor();
    const auto tapAfter = [](std::initializer_list<int> pauses) {
        for (const int milliseconds : pauses) {
            WallClock::Advance(TimeSpan::FromMilliseconds(milliseconds));
            TapAt({640, 540});
        }
        StepFrames(2);
    };
    // Five taps open the panel if each follows the last by less than a second. The pause of 1000
    // makes the fifth tap the first of a new row, and four more at 999 complete it.
    tapAfter({0, 999, 999, 999, 1000});
    EXPECT_FALSE(OverlayShows("Group : __mirel__"));
    tapAfter({999, 999, 999, 999});
    EXPECT_TRUE(OverlayShows("Group : __mirel__"));

    TapOverlay("Moxtor开关面板");
    TapOverlay("是否允许本设备被发现");
    EXPECT_FALSE(MoxtorSettings::Instance->allowMoxtorRegisterDevice);
    TapOverlay("去掉Moxtor提示");
    EXPECT_FALSE(OverlayShows("Group : __mirel__"));

    Call("LoadSutranePatch");
    // The advances add up: at 3.0 seconds the notice is still there, at 3.1 it is gone.
    for (const auto& [seconds, shown] : {std::pair(3.0, true), {0.1, false}}) {
        WallClock::Advance(TimeSpan::FromSeconds(seconds));
        StepFrames();
        EXPECT_EQ(OverlayShows("Sutrane Patch加载失败!"), shown);
    }
}
