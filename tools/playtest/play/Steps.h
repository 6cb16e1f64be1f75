#pragma once
// Plays lines such as "press BagBtn" and "wait 30"; Steps::Help names them all. A step that cannot be done throws a
// PlayFailure. The random player acts only through these lines, so whatever it printed can be played again.
#include <iosfwd>
#include <string>
#include <string_view>

#include "tools/playtest/play/Finger.h"

class Steps {
public:
    Steps(Session& game, std::ostream& out) : game(game), finger(game), out(out) {}
    static std::string Help();
    void Play(std::string_view line);  // nothing for an empty one, or one that begins with "#"

private:
    struct Verb {
        std::string_view name, arguments, meaning;
        void (Steps::*play)(std::string_view rest);
    };
    static const Verb verbs[];

    void Press(std::string_view widget);
    void Tap(std::string_view widget);
    void TapTwice(std::string_view widget);
    void Hold(std::string_view rest);
    void Drag(std::string_view rest);
    void Type(std::string_view text);
    void Key(std::string_view key);
    void Wait(std::string_view time);
    void Sleep(std::string_view time);
    void Away(std::string_view time);
    void Read(std::string_view widget);
    void List(std::string_view);
    void Lua(std::string_view text);
    void TakePicture(std::string_view file);

    Session& game;
    Finger finger;
    std::ostream& out;
};
