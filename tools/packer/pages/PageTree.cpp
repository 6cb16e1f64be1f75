/*
 * Turns the XML of one page into a finished PageElement tree. PageReader::Read first has Build
 * copy the elements; where one is a Use, the method Use builds the named piece through Build again
 * and lays the caller's changes over it. FinishView and Finish then add components and fill in
 * names, colours, sprites and layouts. Merging has to be over before Finish runs, because Finish
 * removes the slot and holds marks that merging goes by. Nested calls share the list of open
 * paths, the theme, and the job that takes the complaints.
 */
#include "tools/packer/pages/PageTree.h"

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/icons/SpriteNames.h"

namespace {
// Elements that are nodes; all others are components of the node around them.
constexpr std::string_view nodeKinds[] = {"Node",   "Image",      "RawImage",   "Text", "Button", "Toggle",
                                          "Slider", "InputField", "ScrollView", "Row",  "Column", "Grid"};
struct Group {
    std::string_view kind, component;
};
constexpr Group groups[] = {{"Row", "HorizontalGroup"}, {"Column", "VerticalGroup"}, {"Grid", "GridGroup"}};
// Attributes of a row, column or grid that go to its layout; the rest describes the node.
constexpr std::string_view groupAttributes[] = {"gap",        "padding",     "align",      "cell",        "columns",
                                                "sizesWidth", "sizesHeight", "fillsWidth", "fillsHeight", "backwards"};

// What a piece with a view of its own binds is that view's affair.
void Unbind(PageElement& element) {
    // The element's own bind is left to Use, which resets it for every piece. This runs before the
    // children of the Use join, so what the user binds inside the piece survives.
    for (auto& child : element.children) {
        child->bind.reset();
        child->as.clear();
        child->gives = false;
        Unbind(*child);
    }
}

// "$title" and "$columns=5" in a piece stand for that attribute of its <Use>; the names of those used are collected.
void TakeArguments(PageElement& element, pugi::xml_node use, std::vector<std::string>& taken) {
    // Only a lower-case letter after the dollar sign makes an argument, so "$5" stays text. In
    // "$columns=5" equals is 8 and the name is the seven letters before it. Fields such as bind
    // and as are not attributes and are not replaced.
    for (auto attribute = element.attributes.begin(); attribute != element.attributes.end();) {
        std::string& value = attribute->second;
        if (value.size() < 2 || value[0] != '$' || value[1] < 'a' || value[1] > 'z') {
            ++attribute;
            continue;
        }
        const std::size_t equals = value.find('=');
        taken.push_back(value.substr(1, equals == value.npos ? equals : equals - 1));
        const pugi::xml_attribute given = use.attribute(taken.back().c_str());
        // Neither given nor defaulted, the attribute disappears as if the piece had not set it.
        // erase returns the next entry, so the loop must not advance again.
        if (!given && equals == value.npos) {
            attribute = element.attributes.erase(attribute);
            continue;
        }
        // An attribute given as empty text still beats the default. The result is not looked at
        // again: a "$title" that one piece hands to an inner piece waits there for the Use of the
        // outer piece.
        value = given ? given.value() : value.substr(equals + 1);
        ++attribute;
    }
    for (auto& child : element.children) TakeArguments(*child, use, taken);
}

// The node of a piece that takes the children for which the piece has no other place.
PageElement* FindHolder(PageElement& element) {
    if (element.Find("holds")) return &element;
    for (auto& child : element.children)
        if (PageElement* holder = FindHolder(*child)) return holder;
    return nullptr;
}

template <class List>
bool Contains(const List& list, std::string_view wanted) {
    return std::find(std::begin(list), std::end(list), wanted) != std::end(list);
}
}  // namespace

const std::string* PageElement::Find(std::string_view attribute) const {
    for (const auto& [name, value] : attributes)
        if (name == attribute) return &value;
    return nullptr;
}

// Overwrites in place, so a name occurs once, the last writer wins, and the order of first setting
// is kept for the template.
void PageElement::Set(std::string_view attribute, std::string value) {
    for (auto& [name, old] : attributes)
        if (name == attribute) {
            old = std::move(value);
            return;
        }
    attributes.emplace_back(attribute, std::move(value));
}

std::string PageElement::Take(std::string_view attribute) {
    // Copied out first, because found points into the list that erase_if shortens.
    const std::string* found = Find(attribute);
    std::string value = found ? *found : "";
    std::erase_if(attributes, [&](const auto& entry) { return entry.first == attribute; });
    return value;
}

// An unnamed node answers to its kind, so a path can reach it as "Text".
std::string PageElement::GetName() const {
    const std::string* name = Find("name");
    return name ? *name : kind;
}

// Walks down from this element, whose own name is not part of the path: "Icon/Num" is a child Icon
// and in it a child Num. Components are skipped, the first of several equal names is taken, and a
// step that finds nothing gives null.
PageElement* PageElement::FindPath(std::string_view path) {
    PageElement* at = this;
    for (std::string_view name : Split(path, '/')) {
        auto next = std::find_if(at->children.begin(), at->children.end(),
                                 [&](const auto& child) { return child->isNode && child->GetName() == name; });
        if (next == at->children.end()) return nullptr;
        at = next->get();
    }
    return at;
}

std::unique_ptr<PageElement> PageReader::Read(const std::string& path) {
    std::shared_ptr<const XmlFile> file = XmlFile::Read(job, path);
    if (!file) return nullptr;
    // The page itself counts as open, so a piece that leads back to it is caught as well.
    open = {path};
    std::unique_ptr<PageElement> root = Build(file, file->GetRoot());
    if (!root) return nullptr;
    // Set before Finish, which would name the root after its kind: pages/uibag/UIBag.xml gives
    // UIBag.
    if (!root->Find("name")) root->Set("name", std::filesystem::path(path).stem().string());
    // Before Finish, so that the attributes of the added components are filled in too.
    FinishView(*root, true);
    Finish(*root);
    return root;
}

std::unique_ptr<PageElement> PageReader::Build(const std::shared_ptr<const XmlFile>& file, pugi::xml_node source) {
    if (std::string_view(source.name()) == "Use") return Use(file, source);
    auto element = std::make_unique<PageElement>();
    element->kind = source.name();
    element->file = file;
    element->line = file->GetLine(source);
    // Has to come before the test below, since nodeKinds does not list Page.
    if (element->kind == "Page") element->kind = "Node";
    element->isNode = Contains(nodeKinds, element->kind);
    // The style goes first, so that the element's own attributes overrule it.
    ApplyStyle(*element, source.attribute("style").value());
    ReadAttributes(*element, source);
    // Document order matters: a Set or Bind finds only what was added before it.
    for (pugi::xml_node child : source.children())
        if (child.type() == pugi::node_element) AddChild(*element, file, child);
    return element;
}

// Builds the piece as a tree of its own, then applies the style, the arguments, the remaining
// attributes and the children of the Use, in that order. Null when no piece could be built;
// AddChild then leaves the element out, and Read gives up if it was the root.
std::unique_ptr<PageElement> PageReader::Use(const std::shared_ptr<const XmlFile>& file, pugi::xml_node source) {
    std::string path = FindPiece(source.attribute("template").value(), file->GetPath());
    std::shared_ptr<const XmlFile> pieceFile;
    if (path.empty())
        file->Complain(job, source, Format("there is no piece \"{0}\"", source.attribute("template").value()));
    else if (Contains(open, path))
        file->Complain(job, source, path + " uses itself");
    else
        pieceFile = XmlFile::Read(job, path);
    if (!pieceFile) return nullptr;

    // Open only while its own content is built, so a piece may occur many times side by side, but
    // not within itself.
    open.push_back(path);
    std::unique_ptr<PageElement> piece = Build(pieceFile, pieceFile->GetRoot());
    open.pop_back();
    if (!piece) return nullptr;
    if (!piece->view.empty()) {
        Unbind(*piece);
        // Of the 25 characters of pages/uibag/UIBagItem.xml this keeps the 15 from offset 6:
        // uibag/UIBagItem.
        constexpr std::size_t folder = 6, ending = 4;  // "pages/" and ".xml"
        if (!StartsWith(path, "pages/"))
            file->Complain(job, source, "only a page below content/pages can have a view");
        else
            piece->viewPage = path.substr(folder, path.size() - folder - ending);
    }
    // From here on the piece's root belongs to the user: the bind from its own file is dropped,
    // complaints point at the Use, and FindPlace keeps two equally named pieces in one file apart.
    piece->bind.reset();
    piece->file = file;
    piece->line = file->GetLine(source);
    ApplyStyle(*piece, source.attribute("style").value());
    // Names gathered here are kept out of ReadAttributes, so a title that filled a text is not set
    // on the root as well.
    std::vector<std::string> arguments = {"template"};
    TakeArguments(*piece, source, arguments);
    if (source.attribute("size") && !Contains(arguments, "size")) piece->Take("fill");  // which would overrule it
    ReadAttributes(*piece, source, arguments);
    FinishView(*piece, false);
    // The mark goes once it has served; left in, a Use around this one could find it and put its
    // own children here.
    PageElement* holder = FindHolder(*piece);
    if (holder) holder->Take("holds");
    for (pugi::xml_node child : source.children())
        if (child.type() == pugi::node_element) AddChild(*piece, file, child, holder);
    return piece;
}

// Sorts the attributes of source into binding fields and plain attributes. What source does not
// mention stays as it was, which lets Use and Set change single values. The callers apply style
// beforehand.
void PageReader::ReadAttributes(PageElement& element, pugi::xml_node source, std::span<const std::string> except) {
    for (pugi::xml_attribute attribute : source.attributes()) {
        std::string_view name = attribute.name();
        if (name == "style" || Contains(except, name)) continue;
        if (name == "bind")
            element.bind = attribute.value();
        else if (name == "as")
            element.as = attribute.value();
        else if (name == "view")
            element.view = attribute.value();
        else if (name == "own")
            element.own = attribute.value();
        else if (name == "loads")
            element.gives = attribute.as_bool();
        else
            element.Set(name, attribute.value());
    }
}

// The base goes first, so that the style built on it wins. Depth runs from 0 to 8: nine styles in
// a row pass, a tenth is taken for a circle, and the complaint ends the recursion.
void PageReader::ApplyStyle(PageElement& element, const std::string& style, int depth) {
    if (style.empty()) return;
    auto found = theme->styles.find(style);
    constexpr int deepest = 8;
    if (found == theme->styles.end()) return Complain(element, "the theme has no style " + style);
    if (depth > deepest) return Complain(element, "the style " + style + " is based on itself");
    ApplyStyle(element, found->second.based, depth + 1);
    for (const auto& [name, value] : found->second.attributes) element.Set(name, value);
}

// Set and Bind are instructions and start from parent even if there is a holder. Any other child
// looks for its place among the direct children of parent; without one, a node goes to the holder,
// if there is one, and a component to parent.
void PageReader::AddChild(PageElement& parent, const std::shared_ptr<const XmlFile>& file, pugi::xml_node child,
                          PageElement* holder) {
    std::string_view kind = child.name();
    if (kind == "Set" || kind == "Bind") return ChangeInside(parent, file, child);
    std::unique_ptr<PageElement> element = Build(file, child);
    if (!element) return;
    if (PageElement* place = FindPlace(parent, *element))
        Merge(*place, *element);
    else
        (holder && element->isNode ? *holder : parent).children.push_back(std::move(element));
}

// What a piece already has for this child: one of the same name, or an open slot for its kind.
PageElement* PageReader::FindPlace(PageElement& parent, const PageElement& child) {
    if (!child.isNode) return nullptr;
    // Only elements from another file match, so equal names within one file stay siblings. The
    // name must be explicit, since GetName falls back on the kind and unnamed nodes of one kind
    // would all match.
    for (auto& own : parent.children)
        if (own->isNode && own->file != child.file && own->Find("name") && own->GetName() == child.GetName())
            return own.get();
    for (auto& own : parent.children)
        if (own->kind == child.kind && own->Find("slot")) return own.get();
    return nullptr;
}

// into keeps its kind and its position; attributes of from overrule and its children are appended.
// Without the slot mark, the next child of this kind goes to the next open slot.
void PageReader::Merge(PageElement& into, PageElement& from) {
    into.Take("slot");
    for (auto& [name, value] : from.attributes) into.Set(name, std::move(value));
    for (auto& child : from.children) into.children.push_back(std::move(child));
    // With the file changed, another child of that name from the same file no longer matches and
    // becomes a sibling.
    into.file = from.file;
    into.line = from.line;
    if (from.bind) into.bind = from.bind;
    if (!from.as.empty()) into.as = from.as;
    into.gives = into.gives || from.gives;
}

void PageReader::ChangeInside(PageElement& parent, const std::shared_ptr<const XmlFile>& file, pugi::xml_node change) {
    PageElement* inner = parent.FindPath(change.attribute("path").value());
    if (!inner)
        return file->Complain(job, change, Format("there is nothing at \"{0}\"", change.attribute("path").value()));
    ApplyStyle(*inner, change.attribute("style").value());
    ReadAttributes(*inner, change);
    // ReadAttributes copied path along with the rest, though it only served to find the element.
    inner->Take("path");
    if (std::string_view(change.name()) == "Bind") {
        // Without a bind attribute this is empty text, which still counts as bound: to the node's
        // widget.
        inner->bind = change.attribute("bind").value();
    }
    for (pugi::xml_node child : change.children())
        if (child.type() == pugi::node_element) AddChild(*inner, file, child);
}

// "button" is a shared piece; "uibag/UIBagItem" a page, also without its folder when it stands beside the user.
std::string PageReader::FindPiece(const std::string& name, const std::string& from) {
    if (name.empty()) return {};
    // For "pages/uibag/UIBag.xml" this is "pages/uibag/". Without a slash it is empty, as npos + 1
    // is 0.
    std::string beside = from.substr(0, from.rfind('/') + 1);
    // The first hit wins, so a shared piece hides a page of the same name.
    for (const std::string& path : {"theme/pieces/" + name + ".xml", beside + name + ".xml", "pages/" + name + ".xml"})
        if (job.Has(path)) return path;
    return {};
}

// The order of steps counts: the name is set while a Row is still a Row, as FinishGroup makes it a
// Node, and values are filled in before FinishGroup moves some to the layout.
void PageReader::Finish(PageElement& element) {
    // A slot that no child has filled goes, with all it contains.
    std::erase_if(element.children, [](const auto& child) { return child->Find("slot"); });
    if (element.isNode && !element.Find("name")) element.Set("name", element.kind);
    element.Take("holds");
    FinishAttributes(element);
    FinishGroup(element);
    for (auto& child : element.children) Finish(*child);
}

void PageReader::FinishAttributes(PageElement& element) {
    for (auto& [name, value] : element.attributes) {
        if (name == "text" || name == "name") continue;
        // textColor="gold" becomes "{gold}" if the theme has that colour; other values reach
        // FillIn as they are.
        if (EndsWith(Lower(name), "color") && theme->colors.contains(value)) value = "{" + value + "}";
        value = theme->FillIn(value, {}, job, element.file->GetPath(), element.line);
        if (name == "sprite") {
            // A bare "ok" becomes "uis/theme/ok", and the bundle asked for is "uis/theme".
            if (value.find('/') == value.npos) value = "uis/theme/" + value;
            std::string why = CheckSprite(job, value);
            if (why.empty())
                job.NeedBundle(Lower(value.substr(0, value.rfind('/'))));
            else
                Complain(element, why);
        }
    }
}

// A row, column or grid is a node with a layout component.
void PageReader::FinishGroup(PageElement& element) {
    auto group =
        std::find_if(std::begin(groups), std::end(groups), [&](const Group& g) { return g.kind == element.kind; });
    if (group == std::end(groups)) return;
    auto layout = std::make_unique<PageElement>();
    layout->kind = group->component;
    layout->isNode = false;
    layout->file = element.file;
    layout->line = element.line;
    for (std::string_view name : groupAttributes) {
        if (!element.Find(name)) continue;
        std::string value = element.Take(name);
        // One number serves both directions, or all four sides.
        std::size_t count = name == "padding" ? 4 : name == "gap" || name == "cell" ? 2 : 1;
        // gap="12" becomes "12 12" and padding="8" becomes "8 8 8 8". The copy is needed because
        // value grows in the loop. A value with a space counts as complete.
        if (value.find(' ') == value.npos)
            for (std::string one = value; --count > 0;) value += " " + one;
        layout->Set(name, value);
    }
    element.kind = "Node";
    element.children.insert(element.children.begin(), std::move(layout));
}

// The view's component, and the canvas of a page that opens by itself.
void PageReader::FinishView(PageElement& element, bool isRoot) {
    // Each addition goes to the front, so a canvas stands before the view's component.
    auto add = [&](std::string kind) {
        auto component = std::make_unique<PageElement>();
        component->kind = std::move(kind);
        component->isNode = false;
        component->file = element.file;
        component->line = element.line;
        element.children.insert(element.children.begin(), std::move(component));
        return element.children.front().get();
    };
    // Taken off in any case, as they describe the components and not the node.
    std::string order = element.Take("order"), align = element.Take("alignType");
    // A file whose root is a <Use> comes here twice.
    if (!element.view.empty() && (element.children.empty() || element.children.front()->kind != element.view)) {
        PageElement* view = add(element.view);
        if (!align.empty()) view->Set("alignType", align);
    }
    if (order.empty()) return;
    if (auto named = theme->orders.find(order); named != theme->orders.end())
        order = named->second;
    else if (!ParseInt(order))
        Complain(element, "the theme has no order " + order);
    if (isRoot) add("Canvas")->Set("order", order);
    if (!element.Find("size") && !element.Find("fill")) element.Set("fill", "0");
}
