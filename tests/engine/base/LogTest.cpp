/*
 * Checks that a failing listener cannot set off itself, and that exceptions from the standard
 * library are logged with a stack.
 */
#include "engine/base/Log.h"

#include "tests/engine/Harness.h"

class LogTest : public EngineTest {};

// The game reports errors from a listener, which may fail at that in turn.
TEST_F(LogTest, AListenerThatFailsOrLogsDoesNotHearItself) {
    int heard = 0;
    const int id = Log::AddListener([&](const LogLine& line) {
        ++heard;
        Log::Info("about: {0}", line.text);
        throw std::runtime_error("no page to show it on");
    });
    Log::Error("broken");
    Log::RemoveListener(id);
    // Neither its own line nor its own exception came back to it, or this would count on.
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(TookLine(LogKind::Info, "about: broken")) << "the others hear it";
    EXPECT_TRUE(TookException("no page to show it on"));
}

TEST_F(LogTest, ErrorsOfLibrariesComeWithAStackToo) {
    EXPECT_FALSE(Guard("test", [] { std::vector<int>().at(3); }));
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_FALSE(lines[0].stack.empty());
    // The harness fails a test that leaves an exception in this list.
    lines.clear();
}
