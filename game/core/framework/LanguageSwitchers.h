#pragma once
// Components that adapt texts, pictures and whole objects of a page to the player's language. They follow a change of
// the language at once. Plain texts need none: "#10676" in a template is that page text in every language.
#include <string>

#include "engine/draw/Font.h"
#include "engine/scene/Component.h"
#include "game/core/framework/Singleton.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/Language.h"

// Base: calls Refresh a frame after the node is shown or the language changes.
class LanguageSwitcher : public Component {
public:
    void Enabled() override;
    void Disabled() override { scope.End(); }

protected:
    virtual void Refresh() = 0;

private:
    Routine RefreshLater();
    Scope scope;
};

// The text and the picture on its node: page text and game resource of the same id.
class LanguageSet : public LanguageSwitcher {
public:
    static void Describe(Class<LanguageSet>& c);
    int id = 0;
    FontRole simpleType = FontRole::Simplified, taiwType = FontRole::Traditional, engType = FontRole::English;
    void Started() override { Refresh(); }

protected:
    void Refresh() override;

private:
    void RefreshText();
    void RefreshImage();
};

// Shows one object for each language.
class LanguageObjSet : public LanguageSwitcher {
public:
    static void Describe(Class<LanguageObjSet>& c);
    Ref<Node> CN_Obj, FT_Obj, EN_Obj;

protected:
    void Refresh() override;
};

// For scenes before the game has started: which language and platform they are in.
class PlatformControl : public TUSingleton<PlatformControl> {
public:
    static void Describe(Class<PlatformControl>& c);
    List<Ref<Node>> allObjs;  // shown in China only
    GamePlatform currentPlat = GamePlatform::Platform_China;
    Language currentLanguage = Language::Chinese;
    void Created() override;
};

// A text that the template gives in all languages.
class LanguageLocal : public Component {
public:
    static void Describe(Class<LanguageLocal>& c);
    std::string chineseTxt, taiWanTxt, englishTxt;
    void Started() override;
};
