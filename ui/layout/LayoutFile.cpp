/*
 * Reads layout files, which are short texts with one cluster of widgets to a line, and turns them
 * into boxes. PlaceByFile finds the file for a group by class or member name, cuts it into lines
 * and stacks what they give. ReadCluster and ReadMember parse a line into plain data; ClusterBox
 * then looks up the named widgets, makes a box for each one that is switched on and anchors the
 * whole. A member that is a group goes back through PlaceByFile, so layouts can nest. The files
 * form a global linked list that LayoutFile objects join and leave by themselves.
 */
#include "ui/layout/LayoutFile.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <string>

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/ui/Names.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/Body.h"
#include "ui/layout/Buttons.h"
#include "ui/layout/Lists.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

// One word of a cluster. `from` and `to` are both included and count among the widgets of that
// name; by default they take them all. A size of 0 means none was given.
struct Member {
    std::string name, sign, look;
    Vector2 size;
    int from = 0, to = 1 << 30;
};

// One line of a file. `size` serves for members that give none themselves.
struct Cluster {
    std::string anchor, flow;
    Vector2 inset;
    Vector2 farInset;  // of a `fill`, from the right and from below
    float gap = 8, size = 0;
    std::vector<Member> members;
};

// Cuts the next word off the front of `line`. When only blanks are left it returns an empty word,
// which is what ends the loops of the callers.
std::string_view TakeWord(std::string_view& line) {
    size_t begin = std::min(line.find_first_not_of(" \t"), line.size());
    size_t end = std::min(line.find_first_of(" \t", begin), line.size());
    std::string_view word = line.substr(begin, end - begin);
    line.remove_prefix(end);
    return word;
}

// "10,-30", "62x48"; not by strtof, which takes "0x48" for one number.
Vector2 ReadTwo(std::string_view text, char between) {
    // from_chars leaves a number untouched if it can't read it. Callers that want a single number
    // pass a blank as `between` and use x.
    Vector2 two;
    const char* end = text.data() + text.size();
    const char* rest = std::from_chars(text.data(), end, two.x).ptr;
    if (rest < end && *rest == between) std::from_chars(rest + 1, end, two.y);
    return two;
}

// Looks at the first character alone, so "62x48" counts as a number, while "-" stays a member
// name.
bool IsNumber(std::string_view text) { return !text.empty() && text[0] >= '0' && text[0] <= '9'; }

// Cuts the parts off from the right, so they must be written in the order name, range, sign, size,
// look. "slots:1-3=sale@32~none" gives the look none, the size 32 by 32, the sign sale, the range
// 1 to 3 and the name slots.
Member ReadMember(std::string_view word) {
    Member member;
    if (size_t at = word.find('~'); at != word.npos) {
        member.look = word.substr(at + 1);
        word = word.substr(0, at);
    }
    if (size_t at = word.find('@'); at != word.npos) {
        member.size.x = member.size.y = ReadTwo(word.substr(at + 1), ' ').x;
        word = word.substr(0, at);
    }
    if (size_t at = word.find('='); at != word.npos) {
        member.sign = word.substr(at + 1);
        word = word.substr(0, at);
    }
    // A colon with a dot after it, as in "slots:2.text", is part of a path and is left for
    // FindMembers. Without a dash the range is one widget: "slots:2" gives 2 to 2.
    if (size_t at = word.rfind(':'); at != word.npos && word.find('.', at) == word.npos) {
        Vector2 range = ReadTwo(word.substr(at + 1), '-');
        member.from = int(range.x);
        member.to = word.find('-', at) == word.npos ? member.from : int(range.y);
        word = word.substr(0, at);
    }
    member.name = word;
    return member;
}

Cluster ReadCluster(std::string_view line) {
    Cluster cluster;
    cluster.anchor = TakeWord(line);
    const std::string_view inset = TakeWord(line);
    cluster.inset = ReadTwo(inset, ',');
    // "fill 10,20,30,40" has a second comma, so the far inset is 30,40. With "fill 10,20" it
    // repeats the near one.
    const size_t second = inset.find(',', inset.find(',') + 1);
    cluster.farInset = second < inset.size() ? ReadTwo(inset.substr(second + 1), ',') : cluster.inset;
    for (std::string_view word = TakeWord(line); !word.empty(); word = TakeWord(line)) {
        if (word == "row" || word == "column" || word == "ring" || word == "grid") {
            cluster.flow = word;
            // Looks ahead in a copy. If the next word is no number it is the first member, and
            // `line` must still hold it.
            std::string_view rest = line, gap = TakeWord(rest);
            if (IsNumber(gap)) {
                cluster.gap = ReadTwo(gap, ' ').x;
                line = rest;
            }
        } else if (word[0] == '@')
            cluster.size = ReadTwo(word.substr(1), ' ').x;
        else if (IsNumber(word) && !cluster.members.empty())
            cluster.members.back().size = ReadTwo(word, 'x');
        else
            cluster.members.push_back(ReadMember(word));
    }
    return cluster;
}

// "okBtn", wherever it is declared, "costGroup.text" or "slots:2.text".
void FindMembers(const Node& group, std::string_view name, Widgets& into) {
    if (size_t dot = name.find('.'); dot != name.npos) {
        std::string_view first = name.substr(0, dot);
        const size_t colon = std::min(first.find(':'), first.size());
        Widgets inner;
        // The part before the dot may itself match several widgets. A number after a colon picks
        // one of them, and a number past the end picks none.
        FindMembers(group, first.substr(0, colon), inner);
        if (colon < first.size()) {
            const size_t number = size_t(ReadTwo(first.substr(colon + 1), ' ').x);
            inner = number < inner.size() ? Widgets{inner[number]} : Widgets();
        }
        for (const Node* found : inner) FindMembers(*found, name.substr(dot + 1), into);
        return;
    }
    // Takes all widgets of that name on this level, since members of an array share one. Only if
    // there are none are the plain groups searched, in order, until one has it.
    for (Node* widget : group.Declared())
        if (name == widget->Name()) into.push_back(widget);
    if (!into.empty()) return;
    for (Node* widget : group.Declared())
        if (widget->GetKind() == Kind::Group && into.empty()) FindMembers(*widget, name, into);
}

// The look for a widget placed by hand. A `~` or `=` in the file changes it afterwards in Sized.
std::string_view LookOf(const Node& widget) {
    switch (widget.GetKind()) {
        case Kind::Button:
            return RoleOf(widget) == Role::Auto ? look::kHudButton : ButtonLook(widget);
        case Kind::InputField:
            return look::kInput;
        case Kind::Gauge:
            return look::kGauge;
        case Kind::Text:
            return Says(widget, Word::Money)   ? look::kHudAmount
                   : Says(widget, Word::Level) ? look::kHudLevel
                                               : look::kHudText;
        case Kind::Picture:
            return Says(widget, Word::Map) ? look::kHudMap : look::kFigure;
        case kIcon:
            return Says(widget, Word::Class) ? look::kMedal : look::kSymbol;
        case kItem:
            return look::kItem;
        case kMark:
            return look::kMark;
        default:
            return look::kSymbol;
    }
}

Box MemberBox(Node& widget, const Shape& shape) {
    Box box;
    switch (widget.GetKind()) {
        case Kind::Group:
            // A group with a layout of its own uses that, in whatever form it stands. Otherwise
            // its shown widgets are composed by the rules and put in a column.
            if (PlaceByFile(widget, shape, box)) return box;
            box = Box::Column(6, shape.form == Form::Hud ? look::kHudGroup : look::kNone);
            box.Add(Body(shape, widget, ShownIn(widget)).Compose());
            return box;
        case kSection:
            // A section is composed as the one member of the group that declares it, so a single
            // box is taken from the result.
            return std::move(Body(shape, *widget.DeclaredIn(), {&widget}).Compose()[0]);
        case Kind::List:
            box = ListBox(static_cast<ListBase&>(widget), shape);
            return shape.form == Form::Hud ? Shown(&widget, look::kHudList) : box;
        default:
            return Shown(&widget, LookOf(widget));
    }
}

// Drops the prefix of an unnamed namespace, so a file can name such a class by its plain name.
std::string ClassOf(const Node& group) {
    constexpr std::string_view kUnnamed = "(anonymous namespace)::";
    std::string name = platform::TypeName(typeid(group));
    return name.starts_with(kUnnamed) ? name.substr(kUnnamed.size()) : name;
}

// `size` is that of the cluster and fills in for each side the member leaves at 0. With "240x0"
// and no cluster size just the width is fixed.
Box Sized(Box box, const Member& member, float size) {
    if (!member.look.empty() || !member.sign.empty()) {
        // The word "none" clears the look, while an empty one keeps that of the box. A sign is
        // added after a colon, so "=sale" makes the look end in ":sale".
        std::string look(member.look == "none" ? look::kNone : member.look.empty() ? box.look : member.look);
        if (!member.sign.empty()) look += ":" + member.sign;
        if (box.widget) box.widget->SetLook(look);
        box.look = Lasting(look);
    }
    float width = member.size.x > 0 ? member.size.x : size, height = member.size.y > 0 ? member.size.y : size;
    if (width > 0) box.wish.width = width;
    if (height > 0) box.wish.height = height;
    // A box with a given size must not stretch to fill a row or column.
    if (width > 0 || height > 0) box.wish.grow = 0;
    return box;
}

// The first in the corner, the others on an arc around it.
Box Ring(std::vector<Box> members, float gap) {
    // Angles run clockwise from the right, as y points down here. With widths 100, 54 and 54 and a
    // gap of 8, the square is 162 wide, the first centre is at 112,112 and the others lie 85 away
    // from it, at 186 and 282 degrees.
    constexpr float kFirstAngle = 186, kArc = 96, kDegree = 3.14159265f / 180;
    // There must be at least one member, which ClusterBox makes sure of. The second one's width
    // stands for the others on the arc.
    float inner = members[0].wish.width / 2, outer = members.size() > 1 ? members[1].wish.width / 2 : 0;
    float whole = 2 * inner + 2 * outer + gap, distance = inner + outer + gap;
    Box ring = Box::Stack().Size(whole, whole);
    for (size_t at = 0; at < members.size(); ++at) {
        Vector2 centre{whole - inner, whole - inner};
        if (at > 0) {
            // With two members the divisor would be 0, so it is held at 1 and the second stands at
            // the first angle.
            float angle =
                (kFirstAngle + float(at - 1) * kArc / float(std::max<size_t>(1, members.size() - 2))) * kDegree;
            centre += Vector2{std::cos(angle), std::sin(angle)} * distance;
        }
        float half = members[at].wish.width / 2;
        // Anchored at the top left, where offsets count upwards, hence the turned sign for y.
        members[at].Anchor({0, 1}, {centre.x - half, half - centre.y});
        ring.Add(std::move(members[at]));
    }
    return ring;
}

Box ClusterBox(const Node& group, const Shape& shape, const Cluster& cluster) {
    std::vector<Box> members;
    for (const Member& member : cluster.members) {
        if (member.name == "-") {
            // A dash without any size is a spring that takes up free room; with one it is an empty
            // box of that size.
            const bool isSpring = !member.size.x && !member.size.y && !cluster.size;
            members.push_back(isSpring ? Box::Space() : Sized(Box::Plain({}), member, cluster.size));
            continue;
        }
        Widgets found;
        FindMembers(group, member.name, found);
        if (found.empty())
            platform::Log::Error("Layout", "the layout of {} names no member {}", group.Name(), member.name);
        // Widgets that are switched off still count for the range, so "slots:2" means the same
        // widget whatever else is shown.
        for (int at = member.from; at < int(found.size()) && at <= member.to; ++at)
            if (found[at]->IsSwitchedOn()) members.push_back(Sized(MemberBox(*found[at], shape), member, cluster.size));
    }
    // With nothing to show the caller gets an empty box and leaves the line out.
    if (members.empty()) return {};
    if (cluster.anchor == "fill" && cluster.flow.empty()) return std::move(members[0]).Grow();
    Box box;
    if (cluster.flow == "ring")
        box = Ring(std::move(members), cluster.gap);
    else {
        box = cluster.flow == "column" ? Box::Column(cluster.gap)
              : cluster.flow == "grid" ? Box::Grid(0, cluster.gap)
                                       : Box::Row(cluster.gap);
        box.Add(std::move(members));
    }
    if (cluster.anchor == "fill")
        return std::move(box).Pad({cluster.inset.x, cluster.inset.y, cluster.farInset.x, cluster.farInset.y}).Grow();
    // Searches within the word, so "top-left" has both sides. A direction that isn't named is
    // centred: "bottom" gives 0.5 across.
    auto has = [&](const char* side) { return cluster.anchor.find(side) != std::string::npos; };
    Vector2 anchor{has("left") ? 0.f : has("right") ? 1.f : 0.5f, has("top") ? 1.f : has("bottom") ? 0.f : 0.5f};
    // Insets point inwards from the named side. "top-right 12,10" gives the anchor 1,1 and the
    // offset -12,-10; "left 12,-30" lands 30 above the middle.
    box.Anchor(anchor,
               {has("right") ? -cluster.inset.x : cluster.inset.x, has("bottom") ? cluster.inset.y : -cluster.inset.y});
    return box;
}

}  // namespace

// Joins at the head, so of two files for one view the newer is found first.
LayoutFile::LayoutFile(const char* view, const char* lines) : view(view), lines(lines), next(all) { all = this; }

LayoutFile::~LayoutFile() {
    // Walks the links rather than the files, so the head needs no case of its own.
    for (LayoutFile** at = &all; *at; at = &(*at)->next)
        if (*at == this) {
            *at = next;
            return;
        }
}

// Returns false and leaves `into` alone if no file fits the group. Once one is found the answer is
// true, even if its lines show nothing.
bool PlaceByFile(Node& group, const Shape& shape, Box& into) {
    std::string type = ClassOf(group), member;
    const Node* above = group.DeclaredIn();
    // Plain views and sections have no class name to tell them apart, so the search goes on
    // upwards past them. A plain group in samples::Hud can then be named as
    // "samples::Hud.HudQuestGroup".
    const auto hasOwnClass = [](const Node& node) {
        return typeid(node) != typeid(View) && node.GetKind() != kSection;
    };
    while (above && !hasOwnClass(*above) && above->DeclaredIn()) above = above->DeclaredIn();
    if (above) member = ClassOf(*above) + "." + group.Name();
    const LayoutFile* file = LayoutFile::all;
    while (file && file->view != type && file->view != member) file = file->next;
    if (!file) return false;

    into = Box::Stack().Grow();
    for (std::string_view left = file->lines; !left.empty();) {
        size_t end = std::min(left.find('\n'), left.size());
        // `rest` is for a look at the first word; ReadCluster gets the whole line and reads the
        // anchor again.
        std::string_view line = left.substr(0, end), rest = line;
        // The last line may lack a line break, so the cut is held to what is left.
        left.remove_prefix(std::min(end + 1, left.size()));
        std::string_view first = TakeWord(rest);
        if (first.empty() || first[0] == '#') continue;
        if (first == "size") {
            const std::string_view word = TakeWord(rest);
            const Vector2 size = ReadTwo(word, 'x');
            // "350x86" fixes both sides. With a plus at the end the height is a minimum and the
            // box may grow.
            into.wish = word.ends_with('+') ? LayoutWish{.width = size.x, .minHeight = size.y, .grow = 1}
                                            : LayoutWish{.width = size.x, .height = size.y};
            into.look = TakeWord(rest);
        } else if (Box box = ClusterBox(group, shape, ReadCluster(line)); box.widget || !box.IsEmpty())
            into.Add(std::move(box));
    }
    return true;
}

}  // namespace ui
