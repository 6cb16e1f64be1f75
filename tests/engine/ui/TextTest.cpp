/*
 * Checks how texts follow a change of language, how typed input stays plain, and when size tags
 * count, with a lookup that turns id 12 into "Chinese 12" or "English 12".
 */
#include "engine/ui/Text.h"

#include "tests/engine/Harness.h"

class TextTest : public PageTest {
protected:
    // The lookup is static and would otherwise answer for the texts of later tests.
    ~TextTest() override { Text::SetLookup({}); }
    static void Speak(std::string language) {
        Text::SetLookup([language](int id) { return Format("{0} {1}", language, id); });
    }
};

TEST_F(TextTest, NumberedTextsAndTheirCopiesFollowTheLanguage) {
    Speak("Chinese");
    Open(R"(<Node fill="0"><Text name="A" text="#12"/></Node>)");
    Text& copy = *At("A").Copy(&At(""))->Get<Text>();
    EXPECT_EQ(copy.GetText(), "Chinese 12");
    // No text is set again here, so both must notice the new lookup themselves.
    Speak("English");
    EXPECT_EQ(Read("A"), "English 12");
    EXPECT_EQ(copy.GetText(), "English 12");
    EXPECT_FALSE(copy.GetFont()) << "nor does it keep the font of a language";
}

TEST_F(TextTest, WhatThePlayerTypesIsNoNumberOfAText) {
    Speak("Chinese");
    Open(
        R"(<Node fill="0"><InputField name="Name" size="300 60" label="L"><Text name="L" fill="0"/></InputField></Node>)");
    Press("Name");
    Type("#12");
    EXPECT_EQ(Read("Name"), "#12");
}

TEST_F(TextTest, TagsInWhatThePlayerTypedAreLettersUntilAnotherTextIsSet) {
    Open(R"(<Node fill="0"><Text name="A" text="Liv"/></Node>)");
    Text& text = *At("A").Get<Text>();
    const Vec2 bare = text.GetWantedSize();
    text.SetText("<size=90>Liv</size>");
    const Vec2 large = text.GetWantedSize();
    text.SetPlainText("<size=90>Liv</size>");
    // Read as letters, the tags make 19 characters out of 3, so the line gets much wider but no
    // higher.
    EXPECT_EQ(text.GetWantedSize().y, bare.y);
    EXPECT_GT(text.GetWantedSize().x, 3 * bare.x);
    text.SetText("<size=90>Liv</size>");
    EXPECT_EQ(text.GetWantedSize(), large);
}
