/*
 * Downloads pictures from a local test server and checks which ones become textures. Each download
 * is started, stepped until it is done and then asked for its texture, which is empty on failure.
 */
#include "app/net/PictureDownload.h"

#include "engine/io/Files.h"
#include "engine/render/Texture.h"
#include "standins/server/Server.h"
#include "support/engine/EngineTest.h"

namespace Tessarine {
namespace {

using PictureDownloadTest = Testing::EngineTest;

TEST_F(PictureDownloadTest, TakesOnlyAPictureOfModestSizeFromTheWeb)
{
    const std::string picture = Engine::Bitmap(3, 2).EncodePng();
    const std::string path = Engine::Files::DataPath("picture.png");
    Engine::Files::Write(path, picture);
    StandIns::Server server(Engine::Files::DataPath("server"));
    ASSERT_TRUE(server.Start());
    server.Garble("/good", picture);
    // The padding alone is as long as LARGEST_FILE, so the picture in front pushes the total over
    // the limit.
    server.Garble("/huge", picture + std::string(PictureDownload::LARGEST_FILE, '\0'));
    // Twenty bytes end inside the PNG header.
    server.Garble("/broken", picture.substr(0, 20));

    const auto fetch = [](const std::string& url) {
        const auto download = PictureDownload::Start(url);
        // Refused addresses also finish later and not within Start, so callers can wait in the
        // same way for all of these.
        EXPECT_FALSE(download->IsDone());
        EXPECT_TRUE(StepUntil([&] { return download->IsDone(); }));
        return download->GetTexture();
    };
    const auto texture = fetch(server.Url() + "/good");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 3);
    // The file behind the file address exists and is a good picture, so only its scheme can be the
    // reason for refusal.
    for (const std::string& url : {server.Url() + "/huge", server.Url() + "/broken", "file://" + path, std::string()}) {
        EXPECT_FALSE(fetch(url)) << url;
    }
}

} // namespace
} // namespace Tessarine
