/*
 * Collects what a page shows and reports faults in it as lines of text. The constructor of Auditor
 * does the whole job: Walk goes through the nodes once and records picture colours, texts and
 * things to press, and the checks then read those lists, item by item and in pairs. An index into
 * `grounds` tells which pictures were drawn before a text or target. With a language the page
 * counts as played: faded parts and what a window covers are left out, while words and click
 * listeners are looked at too.
 */
#include "tools/pagecheck/Audit.h"

#include "engine/base/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/core/widgets/UIEventListener.h"
#include "tools/pagecheck/Ground.h"
#include "tools/pagecheck/Words.h"

namespace {
// Smaller meetings come from edges and rounding.
constexpr float tolerance = 4;
constexpr float smallestPanel = 100;  // wider and higher than a button
constexpr float leastAlpha = 0.5f;    // below it, something is on its way in or out

// Areas that lie apart give a negative width or height: 0 to 100 and 130 to 200 give left 130 and
// width -30. Callers must test for that.
Area Intersect(const Area& a, const Area& b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::min(a.x + a.width, b.x + b.width) - left,
            std::min(a.y + a.height, b.y + b.height) - bottom};
}
// Two areas that differ by less than the tolerance are inside each other both ways, which
// FindMeetings has to sort out.
bool IsInside(const Area& inner, const Area& outer) {
    return inner.x >= outer.x - tolerance && inner.y >= outer.y - tolerance &&
           inner.x + inner.width <= outer.x + outer.width + tolerance &&
           inner.y + inner.height <= outer.y + outer.height + tolerance;
}
// The overlap must be more than 4 in both directions, so buttons that share a strip 3 wide do not
// meet.
bool Meet(const Area& a, const Area& b) {
    const Area both = Intersect(a, b);
    return both.width > tolerance && both.height > tolerance;
}

class Auditor {
public:
    Auditor(Node& root, std::optional<Language> played)
        : root(root), played(played), screen(root.GetRect()->GetWorldArea()) {
        // The last match wins, so this is the outermost canvas; without one the root's own area
        // serves as the screen.
        for (Node* above = &root; above; above = above->GetParent())
            if (above->Get<Canvas>()) screen = above->GetRect()->GetWorldArea();
        Walk(root, screen, false);
        for (const Seen& text : texts) CheckText(text);
        for (const Seen& target : targets) CheckTarget(target);
        FindMeetings(texts, "the texts {0} and {1} run into each other", false);
        FindMeetings(targets, "{0} and {1} are in each other's way", true);
    }
    std::vector<std::string> findings;

private:
    struct Seen {
        Node* node;
        Area area;     // as far as it shows
        bool scrolls;  // may lie outside for now
        // How many grounds were recorded before it; those below this index lie behind it.
        int order;
    };
    struct Ground {
        Area area;
        Color color;
    };

    void Walk(Node& node, Area visible, bool scrolls) {
        // The children are skipped along with their parent.
        if (!node.IsActive() || !node.GetRect()) return;
        const Area area = node.GetRect()->GetWorldArea();
        if (played && node.Get<CanvasGroup>() && node.Get<CanvasGroup>()->alpha < leastAlpha) return;
        if (played && CoversAll(node, area)) {
            // What was seen so far lies behind this window. `grounds` stays, because the orders
            // index into it.
            texts.clear();
            targets.clear();
        }
        if (node.Get<ClipArea>()) {
            visible = Intersect(visible, area);
            scrolls = true;
        }
        // Taken before the node's own picture is added, while the text below is taken after it, so
        // a label can be judged against the picture of its own node.
        const Seen seen{&node, scrolls ? Intersect(area, visible) : area, scrolls, int(grounds.size())};
        if (Image* image = node.Get<Image>()) TakeImage(*image, seen.area);
        if (Text* text = node.Get<Text>(); text && !text->GetText().empty() && text->GetAlpha() > 0)
            texts.push_back({&node, scrolls ? Intersect(GetWritten(*text), visible) : GetWritten(*text), scrolls,
                             int(grounds.size())});
        if (IsTarget(node, area)) targets.push_back(seen);
        for (Node* child : node.GetChildren()) Walk(*child, visible, scrolls);
    }

    bool CoversAll(const Node& node, const Area& area) const {
        const Image* image = node.Get<Image>();
        return image && image->takesHits && IsInside(screen, area);
    }

    // The ground that closes a window is meant to lie under everything.
    bool IsTarget(const Node& node, const Area& area) const {
        // These count at any size; a listener that fills the screen does not.
        if (node.Get<Pressable>() || node.Get<Slider>() || node.Get<InputField>()) return true;
        const auto* listener = played ? node.Get<UIEventListener>() : nullptr;
        return listener && (listener->onClick || listener->onLongPress) && !IsInside(screen, area);
    }

    void TakeImage(Image& image, const Area& area) {
        if (!image.GetSprite() && image.GetColor() == Color())
            Say(image.GetNode(), "is a plain white box: it lacks a picture, a sample or a colour");
        // A see-through picture gives no colour and so no ground; a text on it is judged against
        // what lies further back.
        if (std::optional<Color> color = colors.GetColor(image)) grounds.push_back({area, *color});
    }

    // The room that the letters take, within that of their node, which may be zoomed.
    static Area GetWritten(Text& text) {
        const Area room = text.GetRect().GetWorldArea();
        const float width = text.GetRect().GetSize().x;
        // From layout units to page units, zoom included: a room 200 wide for a text of width 100
        // at scale 2 gives 200 / 100 / 2 = 1.
        const float unit = (width > 0 ? room.width / width : 1) / Canvas::GetScale();
        // Starts inside out, so left stays greater than right when no letter is drawn.
        float left = 1e9f, right = -1e9f, top = -1e9f, bottom = 1e9f;
        for (const TextLayout::Character& c : text.GetLayout().characters) {
            if (!c.drawn) continue;
            left = std::min(left, c.pen.x);
            right = std::max(right, c.pen.x + c.advance);
            // Letters are taken to rise 0.8 of their size above the pen; what hangs below it is
            // not counted. Pen heights are measured from the upper edge of the room.
            top = std::max(top, c.pen.y + float(c.size) * 0.8f);
            bottom = std::min(bottom, c.pen.y);
        }
        if (left > right) return {room.x, room.y, 0, 0};
        return {room.x + left * unit, room.y + room.height + bottom * unit, (right - left) * unit,
                (top - bottom) * unit};
    }

    void CheckText(const Seen& seen) {
        Text& text = *seen.node->Get<Text>();
        const std::string& content = text.GetText();
        // "#1234" counts as a missing text; "#" alone and "#1a" do not.
        if (content.size() > 1 && content[0] == '#' && content.find_first_not_of("0123456789", 1) == content.npos)
            Say(*seen.node, "shows the number of a text that is missing: " + content);
        else if (const auto fault = played && !IsTyped(*seen.node) ? FindFaultInWords(content, *played) : std::nullopt)
            Say(*seen.node, *fault);
        // A text that is cut off is not reported as off the screen as well.
        if (!text.IsComplete())
            Say(*seen.node, Format("cuts off its text \"{0}\"", content));
        else if (!seen.scrolls && !IsInside(seen.area, screen))
            Say(*seen.node, "is off the screen");
        const float size = GetSmallestSize(text);
        // Half a unit is left for rounding: 19.6 passes, 19.4 does not.
        if (size < smallestText - 0.5f) Say(*seen.node, Format("has letters of {0:0} units", size));
        CheckColor(seen, text);
    }

    static bool IsTyped(const Node& node) { return node.Get<Text>()->IsPlain() || node.GetAbove<InputField>(); }

    static float GetSmallestSize(Text& text) {
        // With no letter drawn this stays huge and passes the size check.
        float smallest = 1e9f;
        for (const TextLayout::Character& c : text.GetLayout().characters)
            if (c.drawn) smallest = std::min(smallest, float(c.size));
        return smallest / Canvas::GetScale();
    }

    // Against the topmost picture behind the middle of the text; an outline sets it off as well.
    void CheckColor(const Seen& seen, Text& text) {
        if (seen.area.width <= 0 || seen.area.height <= 0) return;  // scrolled out of sight
        // Goes backwards from the last picture drawn before the text. The first one that holds its
        // middle decides; without one nothing is said.
        for (int i = seen.order - 1; i >= 0; --i) {
            const Ground& ground = grounds[std::size_t(i)];
            if (!ground.area.Contains(seen.area.Center())) continue;
            float contrast = GetContrast(text.GetColor(), ground.color);
            if (text.GetEdge() > 0) contrast = std::max(contrast, GetContrast(text.GetColor(), text.GetEdgeColor()));
            if (contrast < leastContrast)
                Say(*seen.node, Format("is hard to tell from its ground ({0:0.0})", contrast));
            return;
        }
    }

    void CheckTarget(const Seen& seen) {
        // The node's own size, not the clipped area, so a button half scrolled out is not called
        // small.
        const Vec2 size = seen.node->GetRect()->GetSize();
        if (std::min(size.x, size.y) < smallestTarget - 0.5f)
            Say(*seen.node, Format("is too small for a thumb: {0:0} x {1:0}", size.x, size.y));
        if (!seen.scrolls && !IsInside(seen.area, screen)) Say(*seen.node, "is off the screen");
    }

    // A panel that folds out hides what is under it on purpose.
    bool LiesOnPanelOver(const Seen& upper, const Seen& lower) const {
        // The pictures recorded from `lower` on and before `upper`; for a target that takes in its
        // own picture. Both come from one list in walking order, so the range cannot run
        // backwards.
        return std::any_of(grounds.begin() + lower.order, grounds.begin() + upper.order, [&](const Ground& ground) {
            return std::min(ground.area.width, ground.area.height) >= smallestPanel &&
                   IsInside(upper.area, ground.area);
        });
    }

    // Something small upon something large is meant; `nested` allows it.
    void FindMeetings(const std::vector<Seen>& all, std::string_view text, bool nested) {
        for (std::size_t i = 0; i < all.size(); ++i)
            for (std::size_t j = i + 1; j < all.size(); ++j) {
                if (!Meet(all[i].area, all[j].area)) continue;
                // The later item is drawn on top. A 40 x 40 button within one of 200 x 200 is over
                // it; two of the same size in one place are inside each other, so neither is.
                const bool over = IsInside(all[j].area, all[i].area) && !IsInside(all[i].area, all[j].area);
                if ((nested && over) || (played && LiesOnPanelOver(all[j], all[i]))) continue;
                findings.push_back(Format(text, GetPath(*all[i].node), GetPath(*all[j].node)));
            }
    }

    void Say(Node& node, std::string_view what) { findings.push_back(GetPath(node) + " " + std::string(what)); }
    std::string GetPath(Node& node) const {
        // Names from below the root downwards, such as List/Row. The recursion ends because the
        // nodes passed in come from the walk and so lie at or under the root.
        return &node == &root              ? "."
               : node.GetParent() == &root ? node.GetName()
                                           : GetPath(*node.GetParent()) + "/" + node.GetName();
    }

    Node& root;
    std::optional<Language> played;
    Area screen;
    Grounds colors;
    std::vector<Ground> grounds;  // in the order they are drawn
    std::vector<Seen> texts, targets;
};
}  // namespace

// No language means that the page is not played.
std::vector<std::string> AuditPage(Node& root) { return std::move(Auditor(root, {}).findings); }

std::vector<std::string> AuditPlayedPage(Node& root, Language language) {
    return std::move(Auditor(root, language).findings);
}
