/*
 * Ties a player to the model and HUD that stand for him at present, and copies his attributes into
 * that HUD. The pushes do nothing without a HUD, so attributes may change before a model has come.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerHudManager
{
    public sealed class Item(ClientObject player)
    {
        public readonly ClientObject clientObject = player;
        /// <summary>None while the player has no model, as is the next.</summary>
        public PlayerHud? hud;
        public Node? target;

        /// <summary>From the model to the HUD.</summary>
        public Vector3 offset;

        public void PushHp()
        {
            if (hud) (hud.hp, hud.maxHp, hud.shield) = (Read(Attr.hp), Read(Attr.maxHp), Read(Attr.shield));
        }

        public void PushLevel()
        {
            if (hud) (hud.level, hud.exp, hud.maxExp) = (Read(Attr.playerLevel), Read(Attr.playerExp), PlayerUpgradeDatabase.GetNeedExp(Read(Attr.playerLevel)));
        }

        int Read(string attribute) => (int)clientObject.QueryAttr(attribute);

        /// <summary>
        /// Switches the HUD's node off before letting go of it, since nothing here could reach it
        /// afterwards. A second call does no harm.
        /// </summary>
        public void Drop()
        {
            target = null;
            if (hud) hud.Node.Active = false;
            hud = null;
        }
    }
}
