/*
 * Builds a tree of sleeping objects from a template's XML in two passes. Build goes down the
 * elements, adds components and fills their plain fields, putting the contents of a block file in
 * place of each element that names one; every component leaves a Binding behind. Bind then
 * connects the references, which can name objects built later or further up. Theme styles and the
 * attributes given to a block are merged on the way, each with the place it was written, so that
 * errors point there. Block and theme files stay in a shared map until Forget.
 */
#include "engine/templates/TemplateReader.h"

#include <cstdlib>
#include <span>

#include <cxxabi.h>

#include "engine/basics/Split.h"
#include "engine/objects/Rect.h"
#include "engine/objects/World.h"
#include "engine/templates/FieldText.h"
#include "engine/templates/Templates.h"
#include "engine/templates/XmlFile.h"
#include "engine/widgets/Canvas.h"

namespace {

// Counted for each child element and for each step from the use of a block to its root.
constexpr int kDeepestNesting = 100;

// Blocks, null where there is none, and the theme.
std::map<std::string, std::unique_ptr<XmlFile>> files;

// Keeps a null for a missing file as well. FindBlock asks for nearly every element, and most plain
// component names have no block, so the search for a file is made once per name.
const XmlFile* FindFile(const std::string& path) {
    const auto known = files.find(path);
    return known != files.end() ? known->second.get() : (files[path] = XmlFile::Open(path)).get();
}

// Where something is written: at the use of a block rather than in the block.
struct Place {
    const XmlFile* file;
    pugi::xml_node node;
    [[noreturn]] void Fail(const std::string& what) const { file->Fail(node, what); }
};

struct Attribute {
    std::string name, value;
    // Stays that of the writer when the attribute is passed into a block, for the sake of error
    // messages.
    Place place;
    // Set by Replace when the block asks for it by name; the unused ones go to the block's root.
    bool used = false;
};
using Attributes = std::vector<Attribute>;

Attribute* FindAttribute(Attributes& attributes, std::string_view name) {
    for (Attribute& each : attributes)
        if (each.name == name) return &each;
    return nullptr;
}

void Set(Attributes& attributes, const Attribute& next) {
    // The new one takes over the old one's position, with its own place and mark.
    if (Attribute* known = FindAttribute(attributes, next.name)) *known = next;
    else attributes.push_back(next);
}

// The use of a block: what its own elements may ask for, and where children of the use go.
struct Use {
    const XmlFile* file;
    // The chain of uses around this one, which FindBlock follows.
    const Use* outer = nullptr;
    std::string block;
    // Null outside blocks, where "$" is plain text. Otherwise it points to a list that the caller
    // keeps alive.
    Attributes* given = nullptr;
    // The first object called "content"; while null, children of the use go to the block's root.
    Object* content = nullptr;
};

// What a component's fields are to be bound to, once the tree stands.
struct Binding {
    Component* component;
    Place place;
    std::map<std::string, std::string> targets;  // where an attribute names another node
};

// "OptionalRef<Button>" gives "Button".
std::string TargetOf(const FieldType& reference) {
    // The text comes from malloc and must be freed; where it is null the raw name serves. All this
    // is only for messages.
    char* text = abi::__cxa_demangle(reference.type.name(), nullptr, nullptr, nullptr);
    const std::string name = text ? text : reference.type.name();
    std::free(text);
    // With a scope the name begins behind the last "::", else behind "<".
    const size_t scope = name.rfind("::"), begin = scope == name.npos ? name.find('<') + 1 : scope + 2;
    return name.substr(begin, name.rfind('>') - begin);
}

class Reader {
public:
    std::unique_ptr<Object> Read(const XmlFile& file, const std::string& name) {
        std::unique_ptr<Object> root = World::MakeAsleep(name);
        Use use{&file};
        // A block may also be made by itself; then nothing is given to it.
        Attributes none;
        // An empty list rather than null makes "$title" count as not given, so attributes that
        // need it fall away and fallbacks apply. With null the "$" would stay in the text.
        if (file.name.starts_with("Blocks/")) {
            use.block = name;
            use.given = &none;
        }
        Build(file.Root(), use, *root, {}, 0);
        // Only now, since a name may belong to an object that was built after the component.
        for (const Binding& binding : bindings) Bind(binding);
        return root;
    }

private:
    std::vector<Binding> bindings;

    // `$title` and `${title}` stand for the attribute of that name at the use of the block, `${title:Options}` for a
    // text where there is none; false when nothing was given. The place becomes that of what was given.
    static bool Replace(std::string& value, const Use& use, Place* place = nullptr) {
        if (!use.given) return true;
        const auto isName = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) != 0; };
        // Each round handles one "$" and goes on behind it.
        for (size_t at = value.find('$'); at != value.npos; at = value.find('$', at)) {
            const bool braced = value.compare(at, 2, "${") == 0;
            const size_t begin = at + (braced ? 2 : 1);
            size_t end = begin;
            while (end < value.size() && isName(value[end])) ++end;
            // In "${title:Options}" the name ends at 7 and the brace closes at 15, so the fallback
            // is the seven letters between. Without braces the name's end is the end of all.
            const size_t close = braced ? value.find('}', end) : end;
            // A lone "$", "$5" or a brace that never closes stays as written.
            if (end == begin || std::isdigit(static_cast<unsigned char>(value[begin])) || close == value.npos) {
                ++at;
                continue;
            }
            std::string text;
            // An empty text counts as given, so the fallback doesn't apply to it.
            if (Attribute* given = FindAttribute(*use.given, std::string_view(value).substr(begin, end - begin))) {
                given->used = true;
                text = given->value;
                if (place) *place = given->place;
            } else if (braced && value[end] == ':') {
                text = value.substr(end + 1, close - end - 1);
                // A fallback may ask for other attributes, as in "${title:$name}"; when one of
                // those is missing, the whole value counts as not given.
                if (!Replace(text, use)) return false;
            } else {
                return false;
            }
            value.replace(at, (braced ? close + 1 : end) - at, text);
            // Goes on behind the inserted text, so a "$" in what was given is not replaced again
            // and can't keep the loop going.
            at += text.size();
        }
        return true;
    }

    // An element with `if="$icon"` is left out where the use of the block gives no icon, or "false".
    static bool IsWanted(pugi::xml_node node, const Use& use) {
        const pugi::xml_attribute condition = node.attribute("if");
        std::string value = condition.value();
        // Without the attribute an element is wanted, but an empty `if` leaves it out.
        return !condition || (Replace(value, use) && !value.empty() && value != "false");
    }

    // Those of its styles first, then its own, which win. A style of the element's own name holds for all of its kind.
    static Attributes AttributesOf(pugi::xml_node node, const Use& use) {
        Attributes own, all;
        for (const pugi::xml_attribute& each : node.attributes()) {
            Attribute given{each.name(), each.value(), {use.file, node}};
            // An attribute whose name was not given is dropped here, which lets a style or the
            // component's default show through.
            if (given.name != "if" && Replace(given.value, use, &given.place)) Set(own, given);
        }
        // Later ones win: first the style of the element's name, which may be missing, then the
        // named styles from left to right, then the element's own attributes. In style="Big Red"
        // both must exist, and Red overrides Big.
        AddStyle(node.name(), {use.file, node}, all, false);
        if (const Attribute* style = FindAttribute(own, "style"))
            for (const std::string& name : Split(style->value, ' ', Pieces::Filled))
                AddStyle(name, style->place, all, true);
        for (const Attribute& each : own)
            if (each.name != "style") Set(all, each);
        return all;
    }

    static void AddStyle(const std::string& name, const Place& place, Attributes& attributes, bool mustBe) {
        const XmlFile* theme = FindFile("theme");
        const pugi::xml_node style =
            theme ? theme->Root().find_child_by_attribute("Style", "name", name.c_str()) : pugi::xml_node();
        // A null node has no attributes, so a missing theme or an optional style adds nothing.
        if (!style && mustBe) place.Fail("no style " + name);
        // Takes the place of the element that uses the style. Values are copied without Replace,
        // so "$" has no meaning in the theme.
        for (const pugi::xml_attribute& each : style.attributes())
            if (std::string_view(each.name()) != "name") Set(attributes, {each.name(), each.value(), place});
    }

    static const XmlFile* FindBlock(const std::string& name, const Use& use) {
        // The search covers all blocks around, not just the nearest. This also ends blocks that
        // use one another: where A uses B, an A inside B is the component.
        for (const Use* around = &use; around; around = around->outer)
            if (around->block == name) return nullptr;  // inside its own block the name means the component
        return FindFile("Blocks/" + name);
    }

    // Fills `object` from an element; `outer` are attributes from the use of the block whose root this element is.
    void Build(pugi::xml_node node, Use& use, Object& object, const Attributes& outer, int depth) {
        if (depth > kDeepestNesting) use.file->Fail(node, "nested too deeply");
        const std::string element = node.name();
        // Styles and "$" names are settled with the Use this element is written in, before
        // anything is handed on to a block.
        Attributes attributes = AttributesOf(node, use);
        // Size and the like are filled after box and inset, so the root's own would win. A block
        // of size="100 40" used with box="0 0 300 60" would stay 100 by 40 if its size were not
        // dropped.
        if (std::any_of(outer.begin(), outer.end(),
                        [](const Attribute& each) { return each.name == "box" || each.name == "inset"; }))
            std::erase_if(attributes, [](const Attribute& own) { return PlacesIt(own.name); });
        Object* inside = &object;
        if (const XmlFile* block = FindBlock(element, use)) {
            // At a block nothing is filled yet: what comes from outside overrides the element's
            // own, and the block gets the result as what it was given.
            for (const Attribute& each : outer) Set(attributes, each);
            inside = &BuildBlock(*block, element, use, object, attributes, depth);
        } else {
            // Bindings from here on belong to this element. It is an index because adding more may
            // move the list.
            const size_t first = bindings.size();
            if (element != "Object" && element != "Screen") AddComponent(element, {use.file, node}, object);
            // `with` adds up instead of overriding: components from the element and from the use
            // are both added. So this must come before the next step, where an outer `with`
            // replaces the own one.
            for (const Attributes& some : {attributes, outer})
                for (const Attribute& each : some)
                    if (each.name == "with")
                        for (const std::string& name : Split(each.value, ' ', Pieces::Filled))
                            AddComponent(name, each.place, object);
            for (const Attribute& each : outer) Set(attributes, each);
            // Stable, so that attributes of the same rank keep their order.
            std::stable_sort(attributes.begin(), attributes.end(),
                             [](const Attribute& a, const Attribute& b) { return Rank(a.name) < Rank(b.name); });
            // Made after the last component was added, since another one could move the list and
            // leave the span pointing at freed memory.
            const std::span<Binding> own(bindings.begin() + static_cast<std::ptrdiff_t>(first), bindings.end());
            for (const Attribute& each : attributes) Fill(object, own, each);
        }
        // Checked after filling, as the name often comes from an attribute. If this element is
        // itself a block, children go to that block's own content.
        if (object.name == "content" && !use.content) use.content = inside;
        for (const pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element || !IsWanted(child, use)) continue;
            // For a block these are the children at its use, added after the block has built its
            // own.
            Object& made = World::AddAsleep(*inside, child.name());
            Build(child, use, made, {}, depth + 1);
            // Runs when the child is complete, so a Rect deep down gives one to each parent in
            // turn. A Canvas child stops this: the object above it needs none.
            if (made.rect && !inside->rect && !made.Get<Canvas>()) inside->Add<Rect>();
        }
    }

    // What a whole place given from outside takes the place of.
    static bool PlacesIt(std::string_view attribute) {
        // `pivot` is not among them: the block keeps its own, and FillBox counts with it.
        return attribute == "box" || attribute == "inset" || attribute == "edge" || attribute == "anchor" ||
               attribute == "size" || attribute == "at";
    }

    // Sizes count from the anchors, and offsets from the pivot too.
    static int Rank(std::string_view attribute) {
        // FillAnchor clears the size where it stretches, so `size` has to follow it. FillBox needs
        // the pivot, and `edge` replaces the one set before. What has no rank of its own comes
        // last.
        return attribute == "pivot"                           ? 0
               : attribute == "anchor" || attribute == "edge" ? 1
               : attribute == "inset" || attribute == "box"   ? 2
                                                              : 3;
    }

    // The block's root becomes the object itself. What the block did not ask for by name goes to that root.
    Object& BuildBlock(const XmlFile& block, const std::string& name, const Use& outer, Object& object,
                       Attributes& given, int depth) {
        // Nested uses point to this one, which lives just as long as the call.
        Use use{&block, &outer, name, &given};
        const pugi::xml_node root = block.Root();
        // Must run before the rest is gathered. Build would mark attributes only on its way down,
        // too late for the root, which is filled first.
        MarkUsed(root, use, depth);
        Attributes rest;
        // Given title and colour, a block that asks only for "$title" has the colour filled in at
        // its root. If that root is a block too, the rest is passed on to it.
        for (const Attribute& each : given)
            if (!each.used) rest.push_back(each);
        Build(root, use, object, rest, depth + 1);
        return use.content ? *use.content : object;
    }

    // Calls Replace only for the marks it leaves and throws the text away. It also visits elements
    // that their `if` leaves out, so what such an element asks for doesn't turn up at the root.
    static void MarkUsed(pugi::xml_node node, const Use& use, int depth) {
        if (depth > kDeepestNesting) return;  // Build will say so
        for (const pugi::xml_attribute& each : node.attributes()) {
            std::string value = each.value();
            Replace(value, use);
        }
        for (const pugi::xml_node child : node.children()) MarkUsed(child, use, depth + 1);
    }

    void AddComponent(const std::string& name, const Place& place, Object& object) {
        const ComponentKind* kind = ComponentKind::Find(name);
        if (!kind) place.Fail("no component or block " + name);
        // Every component gets a binding, even without any attribute, since Bind looks for unnamed
        // references under the name of the field.
        bindings.push_back({object.Add(*kind), place, {}});
    }

    // The first component with a field of that name takes the attribute, in the order they were
    // added; the object itself is asked last. "Button.size" asks only components that count as a
    // Button.
    static void Fill(Object& object, std::span<Binding> own, const Attribute& attribute) {
        const auto& [name, value, place, used] = attribute;
        if (name == "with") return;
        const size_t dot = name.find('.');
        for (Binding& binding : own) {
            const ComponentKind& kind = binding.component->Kind();
            if (dot != name.npos && !kind.Is(name.substr(0, dot))) continue;
            // Without a dot, npos + 1 is 0 and the whole name is taken.
            const Field* field = kind.info().FindField(name.substr(dot + 1));
            // Only undotted names give way to the object, so with the dot a component's own `size`
            // can still be reached on canvases.
            if (!field || (dot == name.npos && FillsObject(name, object))) continue;
            // Only noted here, because the object named may not exist yet.
            if (IsReference(*field->type)) binding.targets[field->name] = value;
            else if (!ReadFieldText(value, field->In(dynamic_cast<void*>(binding.component)), *field->type))
                place.Fail(name + " can't be \"" + value + "\"");
            return;
        }
        if (FillObject(object, name, value)) return;
        place.Fail(IsOfObject(name) ? name + " can't be \"" + value + "\""
                                    : std::string(place.node.name()) + " takes no " + name);
    }

    // Names that mean the object's own place, although a component may have a field of that name.
    static bool FillsObject(const std::string& name, const Object& object) {
        // `size` and `at` depend on the Rect being there already. An `anchor` adds one and ranks
        // before them, so after it they mean the object's place.
        return name == "name" || name == "tag" || name == "active" || (object.rect && (name == "size" || name == "at"));
    }

    static bool IsOfObject(std::string_view name) {
        constexpr std::string_view all[] = {"name",  "tag",  "active", "anchor", "at", "turn",
                                            "scale", "size", "pivot",  "inset",  "box"};
        return std::find(std::begin(all), std::end(all), name) != std::end(all);
    }

    static bool IsReference(const FieldType& type) {
        return type.kind == FieldType::Kind::Reference ||
               (type.kind == FieldType::Kind::List && IsReference(*type.element));
    }

    static bool FillObject(Object& object, const std::string& name, const std::string& value) {
        if (name == "name") {
            object.name = value;
            return true;
        }
        if (name == "tag") {
            object.tag = value;
            return true;
        }
        if (name == "active") return ReadFlag(value, object);
        std::vector<float> numbers;
        // These two accept words, so they must come before the numbers are read.
        if (name == "anchor") return FillAnchor(RectOf(object), value);
        if (name == "edge") return FillEdge(RectOf(object), value);
        if (!ReadNumbers(value, numbers)) return false;
        const size_t count = numbers.size();
        // One number stands for all three parts; with two the third is 0.
        const Vec3 all = count == 1 ? Vec3(numbers[0]) : Vec3(numbers[0], numbers[1], count > 2 ? numbers[2] : 0);
        // Four numbers are only for `inset` and `box`, and `box` takes nothing less.
        if (count > (name == "inset" || name == "box" ? 4 : 3)) return false;
        // Two cases below differ from the common rule: turn="90" turns about z alone, and scale="2
        // 3" keeps z at 1 instead of flattening it to 0.
        if (name == "at") FillPlace(object, all, count);
        else if (name == "turn") object.SetLocalAngles(count == 1 ? Vec3(0, 0, numbers[0]) : all);
        else if (name == "scale") object.SetLocalScale(count == 2 ? Vec3(Vec2(all), 1) : all);
        else if (name == "size") RectOf(object).size = all;
        else if (name == "pivot") RectOf(object).pivot = all;
        else if (name == "inset") FillInset(RectOf(object), numbers);
        else if (name == "box" && count == 4) FillBox(RectOf(object), numbers);
        else return false;
        return true;
    }

    static bool ReadFlag(const std::string& value, Object& object) {
        // Text that is no flag hides the object before it is refused.
        object.SetActive(value == "true" || value == "1");
        return value == "true" || value == "1" || value == "false" || value == "0";
    }

    // So `anchor`, `edge`, `size`, `pivot`, `inset` and `box` turn a plain object into one with a
    // Rect, while `at`, `turn` and `scale` don't.
    static Rect& RectOf(Object& object) {
        if (!object.rect) object.Add<Rect>();
        return *object.rect;
    }

    static void FillPlace(Object& object, Vec3 place, size_t count) {
        if (!object.rect) return object.SetLocalPosition(place);
        object.rect->at = place;
        // Two numbers leave the depth of a Rect as it is, while without a Rect they put z at 0.
        if (count == 3) object.rect->depth = place.z;
    }

    // "top", "bottom left", "fill"; "wide" and "tall" stretch one way; or two or four numbers.
    static bool FillAnchor(Rect& rect, const std::string& value) {
        std::vector<float> numbers;
        if (ReadNumbers(value, numbers)) {
            if (numbers.size() != 2 && numbers.size() != 4) return false;
            rect.anchorMin = {numbers[0], numbers[1]};
            // With two numbers these are the same two again, so both anchors meet in one point.
            rect.anchorMax = {numbers[numbers.size() - 2], numbers[numbers.size() - 1]};
            return true;
        }
        // Starts in the middle, and each word changes only its own direction: "left" alone stays
        // at half the height, and "top wide" lies along the upper edge.
        Vec2 low(0.5f), high(0.5f);
        for (const std::string& word : Split(value, ' ', Pieces::Filled)) {
            if (word == "left") low.x = high.x = 0;
            else if (word == "right") low.x = high.x = 1;
            else if (word == "bottom") low.y = high.y = 0;
            else if (word == "top") low.y = high.y = 1;
            else if (word == "wide") {
                low.x = 0;
                high.x = 1;
            } else if (word == "tall") {
                low.y = 0;
                high.y = 1;
            } else if (word == "fill") {
                low = Vec2(0);
                high = Vec2(1);
            } else if (word != "centre" && word != "middle") return false;
        }
        rect.anchorMin = low;
        rect.anchorMax = high;
        // Along a stretched direction the size is added to the distance of the anchors, so 0 fills
        // it exactly. With "wide" a size of 200 by 40 becomes 0 by 40.
        if (low != high) rect.size = {low.x == high.x ? rect.size.x : 0, low.y == high.y ? rect.size.y : 0};
        return true;
    }

    // Hangs at an edge or corner of the parent by the same one of its own.
    static bool FillEdge(Rect& rect, const std::string& value) {
        if (!FillAnchor(rect, value)) return false;
        // "top" gives 0.5, 1 for both; a stretched direction gets its middle.
        rect.pivot = (rect.anchorMin + rect.anchorMax) * 0.5f;
        return true;
    }

    // Fills the parent but for a rim: one number, across and up, or left, bottom, right and top.
    static void FillInset(Rect& rect, const std::vector<float>& rim) {
        rect.Stretch();
        const size_t last = rim.size() - 1;
        // The upper offsets are negative because they go inwards. "8" keeps 8 all round, "8 4"
        // keeps 8 at the sides and 4 below and above, and with three numbers the top repeats the
        // bottom.
        rect.SetOffsets({rim[0], rim[std::min<size_t>(1, last)]},
                        {-rim[last > 1 ? 2 : 0], -rim[last > 2 ? 3 : std::min<size_t>(1, last)]});
    }

    // As a designer measures: from the parent's upper left corner to the right and downwards, then width and height.
    static void FillBox(Rect& rect, const std::vector<float>& box) {
        rect.anchorMin = rect.anchorMax = {0, 1};
        rect.size = {box[2], box[3]};
        // Heights count upwards here, hence the minus. With the pivot in the middle, "10 20 100
        // 50" gives 10, -70 for the lower left corner and, with half the size added, 60, -45.
        rect.at = Vec2(box[0], -box[1] - box[3]) + rect.size * rect.pivot;
    }

    static void Bind(const Binding& binding) {
        // The cast gives the start of the whole object, from which fields are reached, even where
        // Component is not its first base.
        void* owner = dynamic_cast<void*>(binding.component);
        for (const Field& field : binding.component->Kind().info().fields) {
            if (!IsReference(*field.type)) continue;
            const auto target = binding.targets.find(field.name);
            // An attribute written as empty leaves the reference unbound on purpose, even one that
            // is not optional.
            if (target != binding.targets.end() && target->second.empty()) continue;
            const std::string& wanted = target == binding.targets.end() ? field.name : target->second;
            const bool named = target != binding.targets.end();
            const bool found = field.type->kind == FieldType::Kind::List
                                   ? BindList(binding, field, wanted, named)
                                   : BindOne(binding, *field.type, field.In(owner), wanted, named);
            const FieldType& type = field.type->element ? *field.type->element : *field.type;
            // A name that was written must be found, also for an optional reference. Without one,
            // only references that are not optional are an error.
            if (!found && (named || !type.optional))
                binding.place.Fail(binding.component->Kind().name + "." + field.name + ": no " + TargetOf(type) +
                                   (named ? " is called " : " below it is called ") + wanted);
        }
    }

    static bool BindList(const Binding& binding, const Field& field, const std::string& wanted, bool named) {
        void* list = field.In(dynamic_cast<void*>(binding.component));
        field.type->clear(list);
        const FieldType& element = *field.type->element;
        for (const std::string& name : Split(wanted, ',', Pieces::Filled)) {
            // A path stands for one object, while a plain name takes every object of that name
            // below the component.
            if (named && (name.find('/') != name.npos)) {
                if (!BindOne(binding, element, field.type->append(list), name, true)) return false;
                continue;
            }
            std::vector<Object*> objects;
            Gather(*binding.component->object, name, objects);
            for (Object* object : objects) {
                AnyRef probe;
                // Tried on a probe first, so that objects of the right name but without the wanted
                // component leave no empty element in the list.
                if (element.bind(&probe, *object)) element.bind(field.type->append(list), *object);
            }
        }
        // An empty list counts as not found, and Bind decides whether that matters.
        return field.type->count(list) > 0;
    }

    // The nearest below the component that fits. A name given by an attribute may also stand elsewhere in the template,
    // or be that of a template of its own.
    static bool BindOne(const Binding& binding, const FieldType& type, void* reference, const std::string& wanted,
                        bool named) {
        Object& own = *binding.component->object;
        if (wanted == ".") return type.bind(reference, own);
        if (BindBelow(own, type, reference, wanted)) return true;
        // With nothing of the field's name below, a required reference takes what fits on its own
        // object, such as a component beside it. Optional ones stay empty.
        if (!named) return !type.optional && !IsAnyObject(type) && type.bind(reference, own);
        // Climbs from the nearest parent to the root and searches all below each, so a name close
        // by wins over the same one further off.
        for (Object* above = own.Parent().Get(); above; above = above->Parent().Get())
            if ((above->name == wanted && type.bind(reference, *above)) || BindBelow(*above, type, reference, wanted))
                return true;
        return Templates::Exists(wanted) && type.bind(reference, Templates::Pattern(wanted));
    }

    // Every object is an Object and, on canvases, has a Rect: those must be named.
    static bool IsAnyObject(const FieldType& type) {
        return type.type == typeid(Ref<Object>) || type.type == typeid(Ref<Rect>);
    }

    static bool BindBelow(Object& from, const FieldType& type, void* reference, const std::string& wanted) {
        // A path leads to one object; if that doesn't fit, no other is tried.
        if (wanted.find('/') != wanted.npos) {
            const Ref<Object> found = from.Find(wanted);
            return found && type.bind(reference, *found);
        }
        // Goes level by level so that the nearest fit wins. A child of the right name that doesn't
        // fit doesn't end the search, and its own children are still looked at. `from` itself is
        // not tried.
        std::vector<Object*> level{&from};
        while (!level.empty()) {
            std::vector<Object*> next;
            for (const Object* each : level)
                for (const auto& child : each->RawChildren()) {
                    if (child->name == wanted && type.bind(reference, *child)) return true;
                    next.push_back(child.get());
                }
            level = std::move(next);
        }
        return false;
    }

    static void Gather(const Object& from, const std::string& name, std::vector<Object*>& found) {
        for (const auto& child : from.RawChildren()) {
            if (child->name == name) found.push_back(child.get());
            Gather(*child, name, found);
        }
    }
};

}  // namespace

std::unique_ptr<Object> TemplateReader::Read(const XmlFile& file, const std::string& name) {
    // A new Reader each time, as its bindings belong to a single tree.
    return Reader().Read(file, name);
}

// Missing files are looked for again after this. It must not run during a Read, which holds plain
// pointers to these files.
void TemplateReader::Forget() { files.clear(); }
