/*
 * Holds a clone of a hero's figure and plays the director's timeline on it. Play replaces the
 * figure, binds the timeline's tracks to the new clone and starts from the beginning. Rotate and
 * Click act on the current figure and do nothing without one.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>A hero on show: holds his figure and plays on it what he does by himself and when he is touched.</summary>
public sealed class RoleShow : Component
{
    Director? m_director;
    Animator? m_curAnim;
    RenderMaterialController? m_materialController;
    InteractUser m_user = null!;

    public Node? curModel { get; private set; }

    protected override void OnCreated()
    {
        m_user = Node.GetOrAdd<InteractUser>();
        m_director = Get<Director>();
        // The timeline must not start by itself, since its tracks have no figure until Play binds
        // them.
        m_director?.PlayOnActivation = false;
    }

    /// <summary>Exchanges the figure and begins the show anew.</summary>
    public void Play(Node model, Node startPos)
    {
        Clear();
        curModel = model.Clone(startPos);
        curModel.LocalScale = Vector3.One;
        m_curAnim = curModel.Get<Animator>();
        SceneObjectSmb.Initialize(m_curAnim, Node);
        m_materialController = curModel.Get<RenderMaterialController>();
        // Without a director or a timeline the figure is still put up, but nothing is played on
        // it.
        if (m_director?.Timeline is not { } timeline) return;
        // Has to be repeated in every Play: the earlier bindings point to the figure that Clear
        // destroyed.
        foreach (var track in timeline.Tracks) Bind(m_director, track);
        m_user.ResetInteract();
        m_director.Stop();
        m_director.InitialTime = 0;
        m_director.Play();
    }

    /// <summary>
    /// Chooses the target by the exact output type; tracks of other types keep the binding they
    /// have.
    /// </summary>
    void Bind(Director director, TimelineTrack track)
    {
        if (track.OutputType == typeof(CameraBrain)) director.Bind(track, CameraManager.brain);
        else if (track.OutputType == typeof(Animator)) BindAnimator(director, track);
        else if (track.OutputType == typeof(InteractUser)) director.Bind(track, m_user);
        else if (track.OutputType == typeof(RenderMaterialController)) director.Bind(track, m_materialController);
        else if (track.OutputType == typeof(Node)) director.Bind(track, curModel);
    }

    void BindAnimator(Director director, TimelineTrack track)
    {
        // Case matters: only animator tracks with "Role" in their name get the hero's animator,
        // and the rest stay as they are.
        if (!track.Name.Contains("Role")) return;
        director.Bind(track, m_curAnim);
        if (track is AnimationTrack) curModel?.Get<AnimationList>()?.Retarget(track);
    }

    public void Clear()
    {
        curModel?.Destroy();
        curModel = null;
    }

    /// <summary>Degrees about the figure's own axis; to the right is positive.</summary>
    public void Rotate(float delta)
    {
        // The sign is turned round: a delta of 30 rotates the figure by -30 degrees about y.
        if (curModel) curModel.LocalRotation *= Angles.ToRotation(new(0, -delta, 0));
    }

    public void Click()
    {
        if (curModel) m_user.Interact();
    }
}
