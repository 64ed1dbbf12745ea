/*
 * Builds an animator controller from XML in two passes. The first walks the elements and fills the
 * lists of parameters, layers and behaviours, while it notes each transition with its layer. The
 * second finds the transitions' targets and checks their conditions, since both may name what
 * stands further down. Mistakes in names are reported at their element and reading goes on.
 */
using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>Reads a controller: all states first, then where their transitions lead.</summary>
sealed class AnimatorReader
{
    readonly XmlContent _content;
    readonly AnimatorController _controller = new();
    /// <summary>
    /// Ways out and starts alike; the layer is where the target is looked for, the element where a
    /// mistake is reported.
    /// </summary>
    readonly List<(AnimatorTransition Transition, AnimatorState Layer, XElement Element)> _transitions = [];

    AnimatorReader(XmlContent content) => _content = content;

    public static AnimatorController? Read(AssetReader asset)
    {
        var content = new XmlContent(asset);
        if (content.Parse() is not { } source) return null;
        var reader = new AnimatorReader(content);
        foreach (var element in source.Elements()) reader.Read(element);
        foreach (var (transition, layer, element) in reader._transitions)
        {
            // Only states of the same layer are found. A transition left without a target stays in
            // its list, and the animator's layer passes over it.
            transition.Target = layer.Find(transition.State);
            if (transition.Target is null) content.Report(element, $"there is no state '{transition.State}'");
            reader.Check(transition.When, element);
        }
        return reader._controller;
    }

    void Read(XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "layer":
                _controller.Layers.Add(ReadState(element, null, null));
                break;
            case "keep":
                _content.Fill(_controller.Kept, element);
                Check(_controller.Kept.When, element);
                break;
            // The element's name is the type in any case of letters: "trigger" makes a Trigger.
            case var kind when Enum.TryParse<AnimatorParameter.Kind>(kind, ignoreCase: true, out var type):
                var parameter = new AnimatorParameter(type);
                _content.Fill(parameter, element);
                _controller.ParameterList.Add(parameter);
                break;
            case var other:
                _content.Report(element, $"an animator has no '{other}'");
                break;
        }
    }

    AnimatorState ReadState(XElement element, AnimatorState? machine, AnimatorState? layer)
    {
        var state = new AnimatorState { Machine = machine };
        // The outermost state is the layer itself, and all states within are handed it.
        layer ??= state;
        _content.FillAttributes(state, element);
        // Checked at once, unlike the conditions of transitions, so the parameter has to stand
        // above the layer. The same goes for "keep".
        if (state.Speed is { } speed) CheckParameter(speed, element);
        foreach (var child in element.Elements())
        {
            switch (child.Name.LocalName)
            {
                case "state":
                    // Order counts: the first inner state is entered when no start holds.
                    state.Inner.Add(ReadState(child, state, layer));
                    break;
                case "to":
                    state.Transitions.Add(ReadTransition(child, layer));
                    break;
                case "start":
                    state.Starts.Add(ReadTransition(child, layer));
                    break;
                default:
                    if (_content.Create<StateBehaviour>(child) is not { } behaviour) break;
                    _content.Fill(behaviour, child);
                    // The count before adding is the place the behaviour gets: with two in the
                    // list, the third gets 2. Animators copy the list in the same order and look
                    // behaviours up by this number, so it must not be sorted or thinned out later.
                    state.Behaviours.Add(_controller.Behaviours.Count);
                    _controller.Behaviours.Add(behaviour);
                    break;
            }
        }
        return state;
    }

    AnimatorTransition ReadTransition(XElement element, AnimatorState layer)
    {
        var transition = new AnimatorTransition();
        _content.Fill(transition, element);
        _transitions.Add((transition, layer, element));
        return transition;
    }

    void Check(AnimatorCondition[] conditions, XElement element)
    {
        foreach (var condition in conditions) CheckParameter(condition.Parameter, element);
    }

    void CheckParameter(string name, XElement element)
    {
        // At run time an unknown parameter reads as 0: "Speed > 0.1" would never hold, and "!Jump"
        // always.
        if (_controller.IndexOf(name) < 0) _content.Report(element, $"there is no parameter '{name}'");
    }
}
