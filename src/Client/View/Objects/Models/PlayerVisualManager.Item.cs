/*
 * Makes, changes and takes away the model of one player: a root popped by role key, and a body
 * popped into it for the skin or a replacement. ViewItem.Update calls OnCreateInstance when the
 * player comes into view and OnDestroyInstance after it has been gone long enough, so the item
 * outlives its models and keeps angle, scale and requested model for the next one. A new
 * replacement is only noted at first; Update compares it with the applied one and then calls
 * ChangeModel.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerVisualManager
{
    /// <summary>Milliseconds of the battle in which players still come into it.</summary>
    const int BornTime = 10000;

    /// <summary>One player, with a model while it is in view.</summary>
    public sealed class Item(ClientObject clientObj) : ViewItem(clientObj, VisualManager.SetPlayerGameObject)
    {
        /// <summary>
        /// Cleared once the first root is made, so a player who comes back into view does not play
        /// the born animation again.
        /// </summary>
        bool firstBorn = true;
        string? curReplaceModel;

        public readonly ClientObject clientObj = clientObj;
        public readonly bool localPlayer = clientObj.visualID == VisualManager.localPlayerID;
        public readonly int roleIndex = (int)clientObj.QueryAttr(Attr.heroIndex);
        public readonly int skinIndex = (int)clientObj.QueryAttr(Attr.skinIndex);
        /// <summary>
        /// An attribute of 20 gives (20 + 100) * 0.01 = 1.2; -100 or less gives 1, so the size
        /// cannot become zero or negative.
        /// </summary>
        public float scale = GetScaleFromProp((int)clientObj.QueryAttr(Attr.scaleMul));

        /// <summary>The model to turn into; empty for the skin's own.</summary>
        public string requestReplaceModel = (string)clientObj.QueryAttr(Attr.replaceModel);
        public int actionSet = (int)clientObj.QueryAttr(Attr.actionSet);

        public string roleKey => RoleKeyIndexDatabase.GetRoleKey(roleIndex);

        /// <summary>The root's node in which the body stands.</summary>
        public Node? visualTransform { get; private set; }

        /// <summary>
        /// Only notes the wish: the next Update that finds a root applies it, or OnCreateInstance
        /// with a new one.
        /// </summary>
        public void SetRepalceModel(string model) => requestReplaceModel = model;

        public override void Update()
        {
            // Goes first because it may make or take away the root that the next line tests.
            base.Update();
            if (!instance || requestReplaceModel == curReplaceModel) return;
            curReplaceModel = requestReplaceModel;
            ChangeModel();
        }

        public override void OnCreateInstance()
        {
            // In the escape mode the dead are out.
            if (instance || (!(bool)clientObj.QueryAttr(Attr.alive) && GameManager.Instance.matchType == BattleType.VantriEscape)) return;
            // Asked again for each root, since the player may have turned meanwhile; without an
            // answer the last known angle stays.
            angle = TransformManager.current?.QueryAngle(id, angle) ?? angle;
            if (ObjectPoolDatabase.Pop(roleKey, position, Heading(angle)) is not { } root) return;
            instance = root;
            if (root.Get<PlayerRoleVisual>() is { } visual)
            {
                (visual.visualID, visual.roleIndex, visual.skinIndex) = (id, roleIndex, skinIndex);
                visualTransform = visual.visualTransform;
            }
            root.Send<ISetActionSetHandler>(handler => handler.SetActionSet(actionSet));
            // Noted before ChangeModel, so that Update finds no difference afterwards and does not
            // change the body twice in one frame.
            curReplaceModel = requestReplaceModel;
            ChangeModel();
            if (firstBorn && SimClientNetManager.Instance.simTick <= BornTime) root.Send<IPlayablePlayHandler>(static handler => handler.Play("role_born", 0));
            firstBorn = false;

            if (localPlayer)
            {
                CameraController.SetCameraFollowTarget(root);
                CameraController.SetCustomAudioListener(root);
            }
            SetSounds(root, localPlayer ? 0 : 1);
            ShowRing(root);
            if (SummonDatabase.GetHasSummon(roleIndex)) root.GetOrAdd<SummonOwner>();
            VisualManager.SetPlayerGameObject(id, root);
            ScaleMessage.Trigger(id, scale);
            // Only now: before, the registry had no model that could hear how it is to look.
            SimClientManager.Instance?.RefreshObjectModelVisible(clientObj);
        }

        /// <summary>Under the local player, and under its partner in battles of pairs.</summary>
        void ShowRing(Node root)
        {
            var isPartner = GameManager.Instance.matchType == BattleType.VantriDouble && SimClient.Instance?.mainPlayer is { } player
                && (int)player.QueryAttr(Attr.camp) == (int)clientObj.QueryAttr(Attr.camp);
            if ((localPlayer || isPartner) && root.Get<PlayerRoleVisual>() is { } visual)
                visual.effectId = SimpleEffectManager.current?.CreateObjectOn(id, localPlayer ? "playerSoleApertureEffect" : "friendSoleApertureEffect", root) ?? SimpleEffectManager.ERROR_ID;
        }

        void ChangeModel()
        {
            var key = ObjectPoolDatabase.GetRolePoolKey(roleKey, skinIndex, requestReplaceModel);
            // If nothing can be popped the look stays as it is, and the next try comes with
            // another request or a new root.
            if (!visualTransform || ObjectPoolDatabase.Pop(key, visualTransform) is not { } model) return;
            SetSounds(model, null);
            instance!.Send<IChangeModelFinishHandler>(handler => handler.OnChangeModelFinish(model));
        }

        /// <summary>The local player's are heard like those of windows, wherever the camera is.</summary>
        void SetSounds(Node model, float? spatialBlend)
        {
            var group = localPlayer ? AudioMixerManager.GetUIAudioGroup() : AudioMixerManager.GetEffectAudioGroup();
            foreach (var source in model.GetAllBelow<SoundSource>(includeInactive: true))
            {
                source.Output = group;
                // Null leaves each source its own blend; 0 makes it flat and 1 places it in space.
                source.SpatialBlend = spatialBlend ?? source.SpatialBlend;
            }
        }

        public override void OnDestroyInstance()
        {
            // The ring goes before the base call, which clears the instance through which its id
            // is found. The id is reset so that the pooled root does not carry it to its next
            // user.
            if (instance?.Get<PlayerRoleVisual>() is { } visual)
            {
                SimpleEffectManager.current?.DestroyObjectOn(visual.effectId);
                visual.effectId = SimpleEffectManager.ERROR_ID;
            }
            base.OnDestroyInstance();
        }
    }
}
