using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class PlayerHudManager
{
    public sealed class Item(ClientObject player)
    {
        public readonly ClientObject clientObject = player;
        public int level = (int)player.QueryAttr(Attr.playerLevel), exp = (int)player.QueryAttr(Attr.playerExp);
        public int hp = (int)player.QueryAttr(Attr.hp), maxHp = (int)player.QueryAttr(Attr.maxHp), shield = (int)player.QueryAttr(Attr.shield);

        /// <summary>None while the player has no model, as is the next.</summary>
        public PlayerHud? hud;
        public Node? target;

        /// <summary>From the model to the HUD.</summary>
        public Vector3 offset;

        public void PushHp()
        {
            if (hud) (hud!.hp, hud.maxHp, hud.shield) = (hp, maxHp, shield);
        }

        public void PushLevel()
        {
            if (hud) (hud!.level, hud.exp, hud.maxExp) = (level, exp, PlayerUpgradeDatabase.GetNeedExp(level));
        }

        public void Drop()
        {
            target = null;
            if (hud) hud!.Node.Active = false;
            hud = null;
        }
    }
}
