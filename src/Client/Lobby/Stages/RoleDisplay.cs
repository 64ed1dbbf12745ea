/*
 * Puts one hero on a named stage, step by step in a routine. Create stops the routine before it
 * and starts Prepare, which loads the show, the skin and the stage, and only then exchanges the
 * hero. If one of them cannot be had, Prepare ends early and the former hero stays. Clear takes
 * hero and stage down, while Forget only drops the references.
 */
namespace Skarn.Client;

/// <summary>One hero in one skin on a stage of its own.</summary>
sealed class RoleDisplay(string stageName, Func<int, Action<Node?>, Steps> loadShow)
{
    Routine? m_coroutine;
    Stage? m_stage;
    RoleShow? m_role;

    /// <summary>
    /// Turns a role that no longer counts as existing into a real null, which callers test with ?.
    /// and "is not null".
    /// </summary>
    public RoleShow? Role => m_role ? m_role : null;

    public (int Role, int Skin, int Entry)? Asked { get; private set; }

    /// <summary>A later one wins, also when the former is still on its way.</summary>
    public void Create(int roleIndex, int skinIndex, int entryId)
    {
        CoroutineHandler.StopStaticCoroutine(m_coroutine);
        Asked = (roleIndex, skinIndex, entryId);
        m_coroutine = CoroutineHandler.StartStaticCoroutine(Prepare(roleIndex, skinIndex, entryId));
    }

    Steps Prepare(int roleIndex, int skinIndex, int entryId)
    {
        Node? show = null, model = null;
        yield return CoroutineHandler.StartStaticCoroutine(loadShow(roleIndex, found => show = found));
        if (show is null) yield break;
        yield return CoroutineHandler.StartStaticCoroutine(RoleShowManager.LoadRoleShowSkinPrefab(roleIndex, skinIndex, found => model = found));
        if (model is null) yield break;
        yield return CoroutineHandler.StartStaticCoroutine(StageManager.LoadStage(stageName));
        if (StageManager.GetStage(stageName) is not { } stage) yield break;

        // From here on without a pause: nobody sees two heroes, or none.
        if (stage != m_stage)
        {
            // Remembered so that the next hero on the same stage does not enter it again, even if
            // he was asked for with another entryId.
            m_stage = stage;
            stage.Enter(entryId);
        }
        DestroyRole();
        var start = stage.startPosition ?? stage.Node;
        m_role = show.Clone(start.Position, start.Rotation).Get<RoleShow>();
        m_role?.Play(model, m_role.Node);
    }

    public void Clear()
    {
        // Stopped first, or a waiting Prepare could still put up a hero afterwards. Forget comes
        // last because DestroyRole needs m_role.
        CoroutineHandler.StopStaticCoroutine(m_coroutine);
        DestroyRole();
        StageManager.ExitStage(stageName);
        Forget();
    }

    void DestroyRole()
    {
        if (m_role) m_role.Node.Destroy();
        m_role = null;
    }

    public void Forget() => (m_coroutine, m_stage, m_role, Asked) = (null, null, null, null);
}
