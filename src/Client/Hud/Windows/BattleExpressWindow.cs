using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Feelings to show over the own hero. They fold out, and after each one players wait a little.</summary>
public sealed class BattleExpressWindow : Window
{
    Routine? m_waiting;

    /// <summary>Shows the feelings while it is on.</summary>
    public Toggle expressShowToggle = null!;

    /// <summary>The feelings' buttons are copies of this one.</summary>
    public Button expressButton = null!;
    public ExIcon CDExpress = null!;

    /// <summary>Seconds between two feelings, and until the unused panel folds in.</summary>
    public float CDTime = 10, waitTime = 10;
    public int expressBtnCount = 9;

    /// <summary>The buffers of the feelings, with their numbers behind it.</summary>
    public string expressConfigName = "buff_express";

    protected override void OnInit()
    {
        for (var i = 0; i < expressBtnCount; i++)
        {
            var (index, button) = (i, expressButton.Node.Clone(expressButton.Node.Parent));
            button.Active = true;
            button.GetBelow<Image>(includeInactive: true)?.sprite = BufferConfigDict.current.Get(expressConfigName + index)?.icon;
            button.Get<Button>()!.onClick += () => OnClickExpress(index);
        }
        expressShowToggle.onChanged += OnFold;
    }

    protected override void OnShow() => CDExpress.empty = false;

    void OnFold(bool isOut)
    {
        if (isOut) WaitFor(waitTime, () => expressShowToggle.isOn = false);
    }

    public void OnClickExpress(int index)
    {
        var operation = (SimOperationExpress)NetBattleManager.Instance.GetOperation(SimOperationType.Express);
        operation.index = index;
        if (!NetBattleManager.Instance.SendOperation(operation)) return;
        expressShowToggle.isOn = expressShowToggle.interactable = false;
        CDExpress.StartCooldown(CDTime, MatchTime.currentTime);
        WaitFor(CDTime, () => expressShowToggle.interactable = true);
    }

    /// <summary>Seconds of the battle.</summary>
    void WaitFor(float seconds, Action action)
    {
        m_waiting?.Stop();
        m_waiting = StartRoutine(Run());

        Steps Run()
        {
            var end = MatchTime.currentTime + seconds;
            yield return Wait.Until(() => MatchTime.currentTime >= end);
            action();
        }
    }
}
