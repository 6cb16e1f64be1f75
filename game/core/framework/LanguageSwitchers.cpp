/*
 * Puts the player's language into the nodes of a page. The switchers listen while they are
 * enabled, and both showing the node and changing the language lead through RefreshLater to the
 * Refresh of the derived class. LanguageLocal stands apart: it sets its text once, from the
 * language PlatformControl holds, and does not follow later changes.
 */
#include "game/core/framework/LanguageSwitchers.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/TextEffects.h"

DESCRIBED(LanguageSet);
DESCRIBED(LanguageObjSet);
DESCRIBED(LanguageLocal);
DESCRIBED(PlatformControl);

void LanguageSet::Describe(Class<LanguageSet>& c) {
    c.base<Component>()
        .field("id", &LanguageSet::id)
        .field("simpleType", &LanguageSet::simpleType)
        .field("taiwType", &LanguageSet::taiwType)
        .field("engType", &LanguageSet::engType);
}
void LanguageObjSet::Describe(Class<LanguageObjSet>& c) {
    c.base<Component>()
        .field("CN_Obj", &LanguageObjSet::CN_Obj)
        .field("FT_Obj", &LanguageObjSet::FT_Obj)
        .field("EN_Obj", &LanguageObjSet::EN_Obj);
}
void LanguageLocal::Describe(Class<LanguageLocal>& c) {
    c.base<Component>()
        .field("chineseTxt", &LanguageLocal::chineseTxt)
        .field("taiWanTxt", &LanguageLocal::taiWanTxt)
        .field("englishTxt", &LanguageLocal::englishTxt);
}
void PlatformControl::Describe(Class<PlatformControl>& c) {
    c.base<Component>()
        .field("allObjs", &PlatformControl::allObjs)
        .field("currentPlat", &PlatformControl::currentPlat)
        .field("currentLanguage", &PlatformControl::currentLanguage);
}

void LanguageSwitcher::Enabled() {
    // The scope holds this listener until Disabled ends it; a hidden node hears no change and
    // catches up through the call below when it is shown again.
    scope.Listen(GameMsgID::E_Language_Set, [this] { RefreshLater(); });
    RefreshLater();
}
Routine LanguageSwitcher::RefreshLater() {
    co_await NextFrame();
    Refresh();
}

void LanguageSet::Refresh() {
    RefreshText();
    RefreshImage();
}

// Does nothing on a node without a text, as RefreshImage does on one without a picture, so the
// component fits either kind or both.
void LanguageSet::RefreshText() {
    Text* content = GetNode().Get<Text>();
    if (!content) return;
    const Language language = CurrentLanguage();
    if (language == Language::Chinese) content->SetFont(simpleType);
    if (language == Language::ComplexTaiWan) content->SetFont(taiwType);
    if (language == Language::English) content->SetFont(engType);
    // Letters are set closer than characters.
    if (auto* spacing = GetNode().Get<ETextSpacing>()) spacing->SetEnabled(language != Language::English);
    // An id of 10676 becomes "#10676", which the text shows as that page text.
    content->SetText("#" + ToText(id));
}

void LanguageSet::RefreshImage() {
    Image* image = GetNode().Get<Image>();
    if (!image) return;
    const auto record = GetRecordById<ResGameResData>(id);
    if (!record) return Log::Error("资源表ID:{0}不存在", id);
    image->SetSprite(Assets::Load<Sprite>(record->path + "/" + record->img_name()));
    // Pictures may differ in size between languages, so the node takes the size of the new one.
    image->SetNativeSize();
}

void LanguageObjSet::Refresh() {
    const std::pair<Language, Ref<Node>> objects[] = {
        {Language::Chinese, CN_Obj}, {Language::ComplexTaiWan, FT_Obj}, {Language::English, EN_Obj}};
    // For a language past English the loop would hide all three, so the objects stay as they are.
    // Within the loop the last call wins: one node used for two languages would be hidden again by
    // the later entry.
    if (CurrentLanguage() > Language::English) return;
    for (const auto& [language, object] : objects)
        if (object) object->Show(language == CurrentLanguage());
}

void LanguageLocal::Started() {
    Text* content = GetNode().Get<Text>();
    const Ref<PlatformControl> control = PlatformControl::Instance();
    if (!content || !control) return;
    if (control->currentLanguage == Language::Chinese) content->SetText(chineseTxt);
    if (control->currentLanguage == Language::ComplexTaiWan) content->SetText(taiWanTxt);
    if (control->currentLanguage == Language::English) content->SetText(englishTxt);
}

// The fallback 31 lies outside 1 to 3, so a player who has stored nothing keeps the scene's
// language. A stored 3 becomes Language(2).
void PlatformControl::Created() {
    TUSingleton::Created();
    // 1 to 3 as the settings page stores them; anything else leaves what the scene says.
    if (const int stored = SGPrefs::GetInt("LanguageSetting", 31); stored >= 1 && stored <= 3)
        currentLanguage = Language(stored - 1);
    for (const Ref<Node>& object : allObjs)
        if (object) object->Show(currentPlat == GamePlatform::Platform_China);
}
