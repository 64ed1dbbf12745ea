/*
 * Expands the "use" lines into one flat list and goes over it twice: first for colours, then for
 * the rest. The second pass builds a tree of branches by indent, with _open holding the joints
 * from the left edge down to the current one. Only when all lines are read does Plant flatten the
 * tree into _joints, parents first, and add the mirror images. Clips are built last, against the
 * finished joints. The fields gather up one recipe and are not cleared, so each Read needs a
 * reader of its own.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>Turns the text of a recipe, and of those that it uses, into joints, parts and clips.</summary>
sealed class RecipeReader(Func<string, int, (string File, string Text)>? find)
{
    /// <summary>A joint as written: a paired one becomes two.</summary>
    sealed record Branch(RecipeLine Line, string Name, string? On, Vector3 At, Vector3 Turn, bool Paired)
    {
        public List<Part> Parts { get; } = [];
        public List<Branch> Children { get; } = [];
    }

    static readonly Color Ink = Color.Parse("#2B1B3D");

    readonly Dictionary<string, Paint> _paints = [];
    readonly List<Recipe.Joint> _joints = [];
    readonly List<Branch> _tops = [];
    readonly Stack<Branch> _open = [];
    readonly List<ClipReader> _clips = [];
    readonly List<Recipe.Picture> _pictures = [];
    float _scale = 1, _detail = 1;
    bool _hasFloor = true;
    /// <summary>
    /// The ball that dots, lines, blobs and eyes are laid on; null when the part above is another
    /// shape or a new joint has begun.
    /// </summary>
    Ball? _host;
    int _lift;

    public Recipe Read(string file, string text)
    {
        // Made a list so that both passes see the same line objects, and so that a fault in a used
        // recipe shows before any colour is read.
        var lines = Expand(file, text, []).ToList();
        // Colours first: a skin is another recipe with some colours of its own after it.
        foreach (var line in lines.Where(line => line.Words is ["color", ..])) ReadColor(line);
        foreach (var line in lines) ReadLine(line);
        foreach (var top in _tops.Where(top => top.On is null)) Plant(top, -1, mirrored: false);
        // Joints with on= come after the others, because Holder looks for names already planted;
        // one of them may also sit on an earlier one of its kind.
        foreach (var top in _tops.Where(top => top.On is not null)) Plant(top, -1, mirrored: false);
        if (_joints.Count == 0) throw new ContentError(file, 0, "a recipe needs a joint");
        return new(_scale, _detail, _joints, [.. _clips.Select(clip => clip.Build(_joints, file))], _pictures) { HasFloor = _hasFloor };
    }

    IEnumerable<RecipeLine> Expand(string file, string text, HashSet<string> users)
    {
        foreach (var line in RecipeLine.Read(file, text))
        {
            if (line.Words is not ["use", ..])
            {
                yield return line;
                continue;
            }
            var name = line.Word(1, "the name of a recipe");
            // Holds only the names on the way down to this line. The name is taken out again
            // below, so a recipe may be used twice side by side, but not within itself.
            if (!users.Add(name)) throw line.Error($"'{name}' uses itself");
            if (find is null) throw line.Error($"there is no recipe '{name}'");
            var used = find(name, line.Number);
            foreach (var inner in Expand(used.File, used.Text, users)) yield return inner;
            users.Remove(name);
        }
    }

    void ReadColor(RecipeLine line)
    {
        var name = line.Word(1, "a name");
        var range = line.Word(2, "a colour").Split('>');
        // A single colour is both range[0] and range[^1], which makes it even from bottom to top.
        if (!Color.TryParse(range[0], out var low) || !Color.TryParse(range[^1], out var high) || range.Length > 2)
            throw line.Error($"'{line.Words[2]}' is no colour: write #RRGGBB or #RRGGBB>#RRGGBB, from the lowest to the highest point");
        // A colour named again keeps its gloss and glow unless it gives new ones: after "color
        // skin #AA0000 gloss=0.4", the line "color skin #00AA00" still has 0.4.
        var former = _paints.GetValueOrDefault(name);
        _paints[name] = new(low, high, line.Float("gloss", former.Gloss), line.Float("glow", former.Glow));
        line.End();
    }

    void ReadLine(RecipeLine line)
    {
        // Indented lines below an open clip are its channels. A line at the left edge closes it,
        // and indented lines are joints and parts again.
        if (line.Indent > 0 && _clips.Count > 0 && _clips[^1].Open)
        {
            _clips[^1].ReadChannel(line);
            return;
        }
        if (_clips.Count > 0) _clips[^1].Open = false;
        switch (line.Words[0])
        {
            case "color":
                // Already read in the first pass.
                break;
            case "scale":
                _scale = line.ToFloat(line.Word(1, "a number"));
                break;
            case "detail":
                // Things that are always seen small, or have few curves, need fewer corners.
                _detail = line.ToFloat(line.Word(1, "a number"));
                break;
            case "nofloor":
                _hasFloor = false;
                break;
            case "clip":
                // A recipe may write a clip of its own in place of one that it shares.
                _clips.RemoveAll(clip => clip.Name == line.Word(1, "a name"));
                _clips.Add(new(line));
                break;
            case "picture":
                ReadPicture(line);
                break;
            case "joint":
                ReadJoint(line);
                break;
            default:
                ReadPart(line);
                break;
        }
    }

    /// <summary>"picture portrait at=0,104 half=62 turn=9,195": a later one of the same name takes its place.</summary>
    void ReadPicture(RecipeLine line)
    {
        var name = line.Word(1, "a name");
        _pictures.RemoveAll(picture => picture.Name == name);
        _pictures.Add(new(name, line.Vector("at"), line.Float("half", 60), line.Vector("turn"), line.Float("size", 96), line.Text("pose") ?? ""));
        line.End();
    }

    void ReadJoint(RecipeLine line)
    {
        CloseDeeper(line);
        var joint = new Branch(line, line.Word(1, "a name"), line.Text("on"), line.Vector("at"), line.Vector("turn"), line.Has("mirror"));
        line.End();
        // on= names the parent, so an indent below another joint would name a second one.
        if (joint.On is not null && _open.Count > 0) throw line.Error("a joint that is put on another one stands at the left edge");
        (_open.TryPeek(out var parent) ? parent.Children : _tops).Add(joint);
        _open.Push(joint);
        _host = null;
    }

    void CloseDeeper(RecipeLine line)
    {
        // An equal indent closes too, which makes siblings: with joints open at 0, 2 and 4, a line
        // at 4 closes the last and belongs to the one at 2.
        while (_open.TryPeek(out var joint) && joint.Line.Indent >= line.Indent)
        {
            _open.Pop();
            _host = null;
        }
    }

    void ReadPart(RecipeLine line)
    {
        CloseDeeper(line);
        if (!_open.TryPeek(out var joint)) throw line.Error($"'{line.Words[0]}' must stand below a joint");
        if (line.Words[0] == "eyes")
        {
            // Eyes come as a group of parts, so they do not pass through Shape. Without iris= a
            // colour named "iris" must exist, while ink falls back to a fixed one.
            joint.Parts.AddRange(Eyes.Make(Host(line), line.Vector("at"), Size(line), line.Text("look") ?? "open",
                line.Text("ink") is { } ink ? PaintOf(line, ink) : Paint.Flat(Ink), PaintOf(line, line.Text("iris") ?? "iris")));
            line.End();
            return;
        }

        var part = Shape(line) with
        {
            Paint = PaintOf(line, line.Word(1, "a colour")),
            At = line.Vector("at"),
            Turn = line.Vector("turn"),
            Outlined = !line.Has("noline"),
            Paired = line.Has("mirror"),
        };
        // stretch= is asked for only here, so on a part that is no solid it is left over and End
        // refuses it.
        if (part is Solid solid) part = solid with { Stretch = line.Vector("stretch", Vector3.One) };
        // Marks count up from 1 over the same host and leave it in place, so several can follow
        // one ball. Any other part starts the count anew and becomes the host only if it is a
        // ball.
        if (part is Mark mark) part = mark with { Lift = ++_lift, Facing = line.Float("facing", 0), Outlined = false };
        else (_host, _lift) = (part as Ball, 0);

        // The fraction is cut off, and below 1 nothing is added. repeat=4 spin=90 sets copies at
        // 0, 90, 180 and 270 about the upright axis, each turned along with its place; step is
        // added after that turn and so keeps its direction.
        var times = (int)line.Float("repeat", 1);
        var spin = new Vector3(0, line.Float("spin", 0), 0);
        var step = line.Vector("step");
        line.End();
        for (var i = 0; i < times; i++)
            joint.Parts.Add(part with { At = Vector3.Transform(part.At, Angles.ToRotation(spin * i)) + step * i, Turn = part.Turn + spin * i });
    }

    Part Shape(RecipeLine line)
    {
        var sharp = line.Has("sharp");
        switch (line.Words[0])
        {
            case "ball":
                return new Ball(line.Floats("r", 1) switch
                {
                    [var all] => new(all),
                    [var wide, var high] => new(wide, high, wide),
                    [var x, var y, var z] => new(x, y, z),
                    _ => throw line.Error("a ball has one, two or three radii"),
                });
            case "capsule":
                // One radius serves both ends, while r=3,1 tapers from 3 to 1.
                var ends = line.Floats("r", 1);
                return new Capsule(line.Vector("to"), ends[0], ends[^1]);
            case "box":
                var size = line.Vector("size", Vector3.One);
                return new Box(size, line.Float("round", MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.3f));
            case "ring":
                // No fallback is given, so a missing r is an empty array and ends in the same
                // fault.
                return line.Floats("r") is [var radius, var tube] ? new Ring(radius, tube, line.Float("arc", 360)) : throw line.Error("a ring needs r=radius,thickness");
            case "tube":
                return new Tube(line.Points("pts", 2), line.Floats("r", 1));
            case "lathe":
                return new Lathe(line.Points("pts", 2), sharp);
            case "plate":
                var thickness = line.Float("thick", 6);
                return new Plate(line.Points("pts", 3), thickness, line.Float("round", thickness * 0.45f), sharp);
            case "dot":
                return new Dot(Host(line), Size(line));
            case "line":
                return new Stroke(Host(line), line.Points("pts", 2), line.Float("r", 1));
            case "blob":
                return new Blob(Host(line), line.Points("pts", 3), sharp);
            default:
                throw line.Error($"there is no part '{line.Words[0]}'");
        }
    }

    Ball Host(RecipeLine line) => _host ?? throw line.Error($"'{line.Words[0]}' needs a ball right above it");

    static Vector2 Size(RecipeLine line) => line.Vector("size", Vector3.One) is var size ? new(size.X, size.Y) : default;

    Paint PaintOf(RecipeLine line, string name) =>
        _paints.TryGetValue(name, out var paint) ? paint : throw line.Error($"there is no colour '{name}'");

    /// <summary>Writes a joint and what it carries into the list, and its mirror image after it when it is paired.</summary>
    void Plant(Branch branch, int parent, bool mirrored)
    {
        foreach (var flip in branch.Paired ? (bool[])[false, true] : [false])
        {
            var mirror = mirrored ^ flip;
            var index = _joints.Count;
            var above = branch.On is null ? parent : Holder(branch, flip);
            // A top joint, or one put on another, starts a body under its own index; the rest join
            // their parent's. Light compares these numbers, so a held thing and its holder do not
            // shade each other.
            var body = above < 0 || branch.On is not null ? index : _joints[above].Body;
            List<Part> parts = [];
            foreach (var part in branch.Parts)
            {
                parts.Add(part with { Mirrored = mirror });
                if (part.Paired) parts.Add(part with { Mirrored = !mirror });
            }
            var name = branch.Paired ? branch.Name + (flip ? 'L' : 'R') : branch.Name;
            if (_joints.Any(joint => joint.Name == name)) throw branch.Line.Error($"there are two joints '{name}'");
            // Mirrored across x = 0, a turn about x stays and those about y and z change sign: at
            // 3,10,2 with turn 20,30,0 becomes at -3,10,2 with turn 20,-30,0.
            _joints.Add(new(name, above, body,
                mirror ? branch.At * new Vector3(-1, 1, 1) : branch.At, mirror ? branch.Turn * new Vector3(1, -1, -1) : branch.Turn, mirror, parts));
            foreach (var child in branch.Children) Plant(child, index, mirror);
        }
    }

    int Holder(Branch branch, bool left)
    {
        // The side may be left out: on=hand finds "handR" for an unpaired joint or the first of a
        // pair, and "handL" for the second.
        var holder = _joints.FindIndex(joint => joint.Name == branch.On || joint.Name == branch.On + (left ? 'L' : 'R'));
        return holder >= 0 ? holder : throw branch.Line.Error($"there is no joint '{branch.On}' to put '{branch.Name}' on");
    }
}
