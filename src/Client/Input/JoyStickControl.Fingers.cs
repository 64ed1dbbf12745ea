using System.Numerics;

namespace Skarn.Client;

// Which finger holds the stick. Sticks look at the touches themselves: a finger that slides in takes the stick too.
public partial class JoyStickControl
{
    const int NoFinger = -1;

    /// <summary>Fingers that hold a stick, whichever it is.</summary>
    static readonly HashSet<int> dragingFingerSet = [];

    int m_fingerId = NoFinger;
    bool m_isDraging;

    static JoyStickControl() => Application.Ended += dragingFingerSet.Clear;

    public static bool QueryFingerIsDraging(int fingerId) => dragingFingerSet.Contains(fingerId);

    public static void SetFingerIsDraging(int fingerId, bool draging)
    {
        if (draging) dragingFingerSet.Add(fingerId);
        else dragingFingerSet.Remove(fingerId);
    }

    /// <summary>A finger that still holds it is free for the stick that comes next.</summary>
    protected override void OnDisabled()
    {
        dragingFingerSet.Remove(m_fingerId);
        m_fingerId = NoFinger;
        m_isDraging = false;
        LetGo();
    }

    /// <summary>Once a frame, by the stick's owner.</summary>
    public void OnUpdate()
    {
        if (m_lastLocked)
        {
            foreach (var touch in Input.Touches) dragingFingerSet.Remove(touch.Id);
            m_fingerId = NoFinger;
            return;
        }
        if (Input.Touches.Count == 0)
        {
            dragingFingerSet.Clear();
            m_fingerId = NoFinger;
        }
        FollowFinger();
        if (m_willLocalPoint != m_localPoint) SetContentPosition(m_willLocalPoint);
    }

    void FollowFinger()
    {
        var held = FindFinger();
        var finger = Input.Find(m_fingerId)?.Position ?? Input.MousePosition;
        if (held && !m_isDraging) Press(finger);
        if (!held && m_isDraging) Release(finger);
        m_isDraging = held;
        if (!held) SetContentPosition(Vector2.Zero);
        else if (!m_lastLocked && eventCamera && m_rectTransform.ScreenToLocal(finger, out var point)) SetContentPosition(point);
    }

    /// <summary>Whether a finger holds the stick, which may have taken it just now.</summary>
    bool FindFinger()
    {
        if (!eventCamera || !m_boundRect) return false;
        foreach (var touch in Input.Touches)
        {
            if (touch.Id == m_fingerId)
            {
                if (touch.Phase != TouchPhase.Ended) return true;
                dragingFingerSet.Remove(touch.Id);
                break;
            }
            if (m_fingerId != NoFinger || touch.Phase == TouchPhase.Ended || QueryFingerIsDraging(touch.Id) || !m_boundRect.ContainsScreenPoint(touch.Position)) continue;
            m_fingerId = touch.Id;
            dragingFingerSet.Add(touch.Id);
            return true;
        }
        m_fingerId = NoFinger;
        return false;
    }
}
