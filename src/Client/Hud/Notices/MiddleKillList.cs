/*
 * Finds the look for a kind of kill notice, where the first match in the list wins and null means
 * there is none, and hides every look when the component is disabled.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The looks that one big notice can take: one for each kind.</summary>
public sealed class MiddleKillList : Component
{
    public MiddleInfoList[] list = [];

    [Authored]
    public sealed class MiddleInfoList
    {
        public KillNoticeType killNoticeType { get; set; }
        public KillInfoVisual? killInfoVisual { get; set; }
    }

    public KillInfoVisual? GetKillInfoVisual(KillNoticeType type) => Array.Find(list, look => look.killNoticeType == type)?.killInfoVisual;

    protected override void OnDisabled()
    {
        foreach (var look in list) look.killInfoVisual?.Node.Active = false;
    }
}
