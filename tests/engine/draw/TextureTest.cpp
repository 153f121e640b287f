/*
 * Tests how textures are decoded, refused and drawn. The decoding tests feed files or hand-built
 * PNG and JPEG bytes to Texture; the drawing tests put a texture on a canvas of its own through
 * Show, take a picture and compare pixels, with positions counted from the middle.
 */
#include <SDL_image.h>

#include "engine/ui/RawImage.h"
#include "tests/engine/draw/Stage.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

Ref<RawImage> Show(const Ref<Texture>& texture, Rect area) {
    const Ref<RawImage> image = AddAt<RawImage>(AddCanvas(), area);
    image->Texture = texture;
    return image;
}

} // namespace

TEST(Texture, LoadsPngAndJpegWithoutADisplay) {
    const TempResources folder;
    const Color glass = {1, 0.5f, 0, 0.5f};
    Bitmap(30, 20, glass).SavePng(folder.GetPath() / "Art/Glass.png");
    // JPEG codes blocks of eight by eight, so 17 by 9 leaves one pixel beyond a block both ways;
    // (16, 8) below is that pixel.
    SDL_Surface* photo = SDL_CreateRGBSurfaceWithFormat(0, 17, 9, 24, SDL_PIXELFORMAT_RGB24);
    SDL_FillRect(photo, nullptr, SDL_MapRGB(photo->format, 0, 0, 255));
    IMG_SaveJPG(photo, (folder.GetPath() / "Photo.jpg").c_str(), 100);
    SDL_FreeSurface(photo);

    EXPECT_EQ(Texture::Load("Art/Glass")->GetSize(), (Vector2{30, 20}));
    EXPECT_THAT(Texture::Load("Art/Glass")->GetBitmap().GetPixel(29, 19), IsColor(glass));
    EXPECT_THAT(Texture::Load("Photo")->GetBitmap().GetPixel(16, 8), IsColor(Blue));
    EXPECT_FALSE(Texture::Load("Missing"));
    EXPECT_FALSE(Display::IsOpen());
}

TEST(Texture, RefusesWhatIsNoPicture) {
    const TempResources folder;
    MakeQuarters(64, 64).SavePng(folder.GetPath() / "Whole.png");
    const std::string whole = ReadWholeFile(folder.GetPath() / "Whole.png");
    EXPECT_TRUE(Texture::Decode(ToBytes(whole)));
    // The last of these is a complete one-pixel PGM picture: being valid in another format is not
    // enough.
    for (const std::string& bytes :
         {std::string(), std::string("<html>"), std::string("\xFF\xD8\xFF junk"), std::string("P5 1 1 255 x")})
        EXPECT_FALSE(Texture::Decode(ToBytes(bytes))) << bytes.size() << " bytes";

    // The signature takes 8 bytes and the header chunk 25, together 33. The 15 bytes put in after
    // them are a text chunk with 0000 in the place of its checksum, so the cuts below also fall
    // inside an optional chunk.
    const std::string commented = whole.substr(0, 33) + std::string("\0\0\0\3tEXta\0b0000", 15) + whole.substr(33);
    for (size_t size = 0; size < commented.size(); ++size)
        EXPECT_FALSE(Texture::Decode(ToBytes(commented.substr(0, size)))) << "cut off at " << size;

    folder.Write("Torn.png", whole.substr(0, 60));
    ExpectError({"Torn.png", "damaged"});
    EXPECT_FALSE(Texture::Load("Torn"));
}

TEST(Texture, IsSmoothWhenEnlargedAndHasNoDarkFringe) {
    AddBlock(AddCanvas(), Color::White, {0, 0, 200, 100});
    Show(New<Texture>(MakeBitmap(2, 1, [](int x, int) { return x ? Color::Clear : Red; })), {0, 0, 200, 100});
    // Halfway between the two pixels red covers half: white leaves 0.5 in each channel and red
    // adds 0.5 to its own. Black mixed in from the clear pixel would give 0.75 there instead of 1.
    EXPECT_THAT(TakePicture("texture-fringe").At(100, 50), IsColor({1, 0.5f, 0.5f}));
}

TEST(Texture, KeepsFineDetailAsItsMeanWhenShrunkFar) {
    const auto lines =
        New<Texture>(MakeBitmap(801, 801, [](int x, int) { return x % 4 ? Color::Black : Color::White; }));
    Show(lines, {0, 0, 50, 50});
    // Full width, but 801 rows in 20: column 4, white, lands at -496 and column 5, black, at -495.
    Show(lines, {-500, -100, 801, 20});
    const Picture picture = TakePicture("texture-shrunk");
    for (int x = 1; x < 49; ++x) ASSERT_THAT(picture.At(x, 25), IsColor({0.25f, 0.25f, 0.25f}, 0.05f)) << x;

    // Squeezed along the lines, it has lost nothing across them.
    EXPECT_THAT(picture.At(-496, -90), IsColor(Color::White));
    EXPECT_THAT(picture.At(-495, -90), IsColor(Color::Black));
}

TEST(Texture, ShowsItsChangesAndOutlivesTheDisplay) {
    const Ref<Texture> texture = New<Texture>(Bitmap(64, 64, Red));
    Show(texture, {0, 0, 64, 64});
    Show(texture, {-20, -20, 8, 8});
    const auto countAll = [](Color color) { return TakePicture("texture-changed").Count(IsColor(color)); };
    EXPECT_EQ(countAll(Red), 64 * 64 + 8 * 8);

    std::ranges::fill(texture->ChangeBitmap().View(), ToPixel(Green));
    EXPECT_EQ(countAll(Green), 64 * 64 + 8 * 8);

    texture->ChangeBitmap() = Bitmap(40000, 1, Blue); // longer than any graphics processor takes
    EXPECT_EQ(countAll(Blue), 64 * 64 + 8 * 8);

    // The pixels must still be in the texture itself, to be handed to the display anew for the
    // next picture.
    Display::Close();
    EXPECT_EQ(countAll(Blue), 64 * 64 + 8 * 8);

    texture->ChangeBitmap() = {};
    EXPECT_EQ(countAll(Color::Black), 1280 * 720);
}

TEST(Texture, RefusesAPictureThatIsTooLargeBeforeDecodingIt) {
    const TempFolder folder;
    for (const int height : {4096, 4097}) {
        Bitmap(1, height).SavePng(folder.GetPath() / "tall.png");
        EXPECT_EQ(bool(Texture::Decode(ToBytes(ReadWholeFile(folder.GetPath() / "tall.png")))), height == 4096);
    }
    std::string disguised = ReadWholeFile(folder.GetPath() / "tall.png");
    // A chunk of 24 bytes whose data imitates a header of 1 by 1. A reader that merely looks for
    // the letters IHDR would miss the real height of 4097, left in the file by the loop's last
    // round. The literal is split before 0000 because the octal escape would take in two of those
    // digits.
    disguised.insert(8, std::string("\0\0\0\x0CnoTe"
                                    "IHDR\0\0\0\1\0\0\0\1"
                                    "0000",
                                    24));
    EXPECT_FALSE(Texture::Decode(ToBytes(disguised)));
    // A frame header alone, claiming 0x2EE0 = 12000 pixels each way with no picture data behind
    // it, so the size has to be judged before decoding.
    const std::string_view jpegHead("\xFF\xD8\xFF\xC0\x00\x0B\x08\x2E\xE0\x2E\xE0\x01\x01\x11\x00", 15);
    EXPECT_THAT([&] { Bitmap::Decode(jpegHead); },
                testing::ThrowsMessage<FormatError>(testing::HasSubstr("too large")));
}

TEST(Texture, RefusesAJpegOfHundredsOfScans) {
    using namespace std::string_literals;
    const std::string head = "\xFF\xD8\xFF\xDB\0\x43\0"s +
                             std::string(64, 1) + // eight grey pixels by eight, progressive
                             "\xFF\xC2\0\x0B\x08\0\x08\0\x08\1\1\x11\0\xFF\xC4\0\x14\0\1"s + std::string(15, 0) + "\5"s;
    // A scan takes 11 bytes, so 500 of them need only 5,500, yet each is another pass for a
    // progressive decoder.
    const std::string scan = "\xFF\xDA\0\x08\1\1\0\0\0\0\x0F"s;
    for (const int scans : {1, 12, 500}) {
        std::string picture = head;
        for (int i = 0; i < scans; ++i) picture += scan;
        EXPECT_EQ(bool(Texture::Decode(ToBytes(picture + "\xFF\xD9"))), scans < 500) << scans;
    }
}
