using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Moves the models of players and NPCs in each frame, where the simulation tells only the ends of ways. The local player's goes
/// ahead of the simulation. This file keeps the objects and answers questions; <c>TransformManager.Motion.cs</c> moves them.
/// </summary>
public sealed partial class TransformManager : WorldSystem
{
    readonly Dictionary<int, TransformComponentData> m_components = [];
    float m_LocalPlayerMoveAngle;

    public static TransformManager? current => World.GetCurrentSystem<TransformManager>();

    public override void OnCreate()
    {
        enabled = ready = true;
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate += OnObjectCreate;
            battle.npcCreate += OnObjectCreate;
            battle.playerRemove += OnObjectRemove;
            battle.npcRemove += OnObjectRemove;
            battle.onClear += Clear;
        }
        VisualManager.onSetPlayerGameObject += BindModel;
        VisualManager.onSetNpcGameObject += BindModel;
        VisualManager.onSetAnimator += BindAnimator;
    }

    public override void OnDestroy()
    {
        if (SimClientManager.Instance is { } battle)
        {
            battle.playerCreate -= OnObjectCreate;
            battle.npcCreate -= OnObjectCreate;
            battle.playerRemove -= OnObjectRemove;
            battle.npcRemove -= OnObjectRemove;
            battle.onClear -= Clear;
        }
        VisualManager.onSetPlayerGameObject -= BindModel;
        VisualManager.onSetNpcGameObject -= BindModel;
        VisualManager.onSetAnimator -= BindAnimator;
    }

    void OnObjectCreate(ClientObject obj)
    {
        m_components[obj.visualID] = new(obj, obj.visualID == VisualManager.localPlayerID);
        if (VisualManager.GetGameObject(obj.visualID) is { } model) BindModel(obj.visualID, model);
    }

    void OnObjectRemove(ClientObject obj) => m_components.Remove(obj.visualID);

    void Clear() => m_components.Clear();

    void BindModel(int id, Node? model)
    {
        if (Find(id) is not { } data) return;
        data.transform = model;
        data.Place();
        // It sits on the body, which stands below the root.
        BindAnimator(id, model?.GetBelow<Animator>());
    }

    void BindAnimator(int id, Animator? animator)
    {
        if (Find(id) is not { } data) return;
        data.anim = animator;
        if (data.isMoving) data.ShowMoving();
        else data.ShowStanding();
    }

    TransformComponentData? Find(int id) => m_components.GetValueOrDefault(id);

    TransformComponentData? Find(Node? model) => model is null ? null : Find(VisualManager.GetVisualID(model.Id));

    // ---- questions

    public Vector3 QueryPosition(int id, Vector3 defaultValue) => Find(id)?.position ?? defaultValue;

    public float QueryAngle(int id, float defaultValue) => Find(id)?.angle ?? defaultValue;

    /// <summary>Where the model looks; before it has one, where it will look.</summary>
    public Vector3 QueryFaceDir(int id) => Find(id) is not { } data ? Vector3.Zero : data.transform ? data.transform.Forward : GetDirection(data.angle);

    public bool QueryLockStopMove(Node? model) => Find(model) is { lockStopMove: true };

    public static float GetItemY(Vector3 position) => UtilFunc.GetAvaliableY(position);

    /// <summary>The smaller of the two ways round.</summary>
    public static float GetRotateAngle(float angle) => MathF.Abs(angle) is > 180 and var large ? 360 - large : MathF.Abs(angle);

    /// <summary>A skill holds the object's heading.</summary>
    public static bool CheckSetRotateValid(TransformComponentData? data) =>
        data != null && ((int)data.clientObject.QueryAttr(Attr.curChargeSkillID) >= 0 || (int)data.clientObject.QueryAttr(Attr.autoSkillId) >= 0);

    internal static float GetAngle(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));

    internal static Vector3 GetDirection(float angle)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(angle));
        return new(sine, 0, cosine);
    }

    // ---- what input and skills hold

    public void SetLocalPlayerMoveAngle(float angle) => m_LocalPlayerMoveAngle = angle;

    public void SetLockMoveRotate(Node? model, bool locked) => Find(model)?.lockMoveRotate = locked;

    public void SetLockMoveRotate2(Node? model, bool locked) => Find(model)?.lockMoveRotate2 = locked;

    /// <summary>Also stops the local player, here and in the simulation.</summary>
    public void SetLockStopMove(Node? model, bool locked)
    {
        if (Find(model) is not { } data) return;
        data.lockStopMove = locked;
        if (!locked || !data.isLocalPlayer) return;
        Stop(data.clientObject.visualID);
        SimMoveSender.Instance.StopMove(CollideManager.ToPoint(data.position));
    }
}
