/*
 * Puts a numbered page text on a node in the font of the current language, and lets a node copy
 * another's position and rotation.
 */
#include "game/features/account/spare/AutoLange.h"

#include "game/core/widgets/TextEffects.h"

DESCRIBED(AutoLange);
DESCRIBED(ObjSubstitute);

void AutoLange::Describe(Class<AutoLange>& c) {
    c.base<Component>()
        .field("spaceScript", &AutoLange::spaceScript)
        .field("simpleType", &AutoLange::simpleType)
        .field("taiwType", &AutoLange::taiwType)
        .field("engType", &AutoLange::engType)
        .field("id", &AutoLange::id)
        .method("SetContent", &AutoLange::SetContent);
}

void AutoLange::SetContent(int pageText) {
    id = pageText;
    Refresh();
}

Routine AutoLange::Refresh() {
    // The id is read only after this wait, so SetContent(5) and SetContent(9) in one frame both
    // end up showing 9.
    co_await NextFrame();
    Text* content = GetNode().Get<Text>();
    if (!content) co_return;
    if (const Language language = CurrentLanguage(); language <= Language::English) {
        // Indexed by the language's number, so the order must follow the enum from 0 to 2. Later
        // languages keep the present font.
        const FontRole fonts[] = {simpleType, taiwType, engType};
        content->SetFont(fonts[int(language)]);
        if (spaceScript) spaceScript->SetEnabled(language != Language::English);
    }
    content->SetText(GameItemHelper::GetPageValue(id));
}

void ObjSubstitute::Describe(Class<ObjSubstitute>& c) { c.base<Component>().field("obj", &ObjSubstitute::obj); }

void ObjSubstitute::Frame() {
    if (!obj) return;
    GetNode().SetPosition(obj->GetPosition());
    GetNode().SetRotation(obj->GetRotation());
}
