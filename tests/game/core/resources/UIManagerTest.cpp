/*
 * Loads icons into images and follows the reference count of their bundle. A picture counts once,
 * however often it is loaded, and stays counted for a while after the last image is gone.
 */
#include "game/core/resources/UIManager.h"

#include "tests/game/core/resources/BundleFolder.h"

namespace {
class UIManagerTest : public BundleFolderTest {
protected:
    UIManagerTest() { Device::SetPackageFolder(BUILD_FOLDER "/content"); }
    Ref<UIManager> manager = Node::Create("root")->Add<UIManager>();
};
}  // namespace

TEST_F(UIManagerTest, PicturesStayAWhileAfterTheLastOneIsGone) {
    constexpr const char *atlas = "uis/itemicon", *first = "uis/itemicon/berry", *second = "uis/itemicon/armour";
    Ref<Image> image = Node::Create("icon")->Add<Image>();
    manager->LoadUITextrue(*image, first);
    manager->LoadUITextrue(*image, first);
    ASSERT_TRUE(image->GetSprite());
    EXPECT_EQ(Refs(atlas), 1);
    manager->LoadUITextrue(*image, second);
    Play(100);
    EXPECT_EQ(Refs(atlas), 2);  // one for each picture that was asked for

    image->GetNode().Destroy();
    Play(20);
    image = Node::Create("icon")->Add<Image>();
    manager->LoadUITextrue(*image, first);
    Play(20);
    // Armour has had no image for 40 seconds, but berry was asked for again after 20, and that
    // keeps both.
    EXPECT_EQ(Refs(atlas), 2);

    manager->UnloadUITextrue(*image);
    // The pictures go first, and the unused bundle closes about half a minute later.
    Play(32);
    EXPECT_EQ(Refs(atlas), 0);
    Play(31);
    EXPECT_EQ(Refs(atlas), -1);
}
