using System.Globalization;

namespace Skarn.Sim;

public sealed partial class PlayerManage
{
    /// <summary>Turns the player into another model, also from one such model into the next.</summary>
    public void ChangeModelBegin(ObjectID player, SpecialRoleConfig config)
    {
        Engine.SetAttr(player, Attr.replaceModel, config.Name);
        RefreshPlayerSpeed(player, config);
        RefreshPlayerAttack(player, config);
        RefreshPlayerMaxHp(player, config);
        ChangeRadius(player, config.radius);
        Engine.CommandToObject(SimCommand.modelChangeBegin.Create(player));
    }

    public void ChangeModelEnd(ObjectID player)
    {
        Engine.SetAttr(player, Attr.replaceModel, "");
        RefreshPlayerSpeed(player);
        RefreshPlayerAttack(player);
        RefreshPlayerMaxHp(player);
        if (Config.GetRoleConfig(player) is { } role) ChangeRadius(player, role.radius);
        Engine.CommandToObject(SimCommand.modelChangeEnd.Create(player));
        mBattleManage.ExitOutFightState(player);
    }

    /// <summary>A larger body moves out of what it now overlaps.</summary>
    static void ChangeRadius(ObjectID player, int radius)
    {
        if (Engine.GetCollide(player) is not { } shape) return;
        var grows = radius > shape.radius;
        shape.radius = radius;
        if (grows && Engine.SearchLocation(player, shape.position, out var location)) Engine.StopMove(player, location);
    }

    /// <summary>What a model's text makes of the player's own value: "300" replaces it, "+50" and "-10%" change it, anything else leaves it.</summary>
    static int GetBaseValueByConfigAndSource(string? config, int source)
    {
        var digits = config?.Replace("%", "").Replace("+", "").Replace("-", "");
        if (!int.TryParse(digits, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return source;

        var isPercent = config!.Contains('%');
        var change = isPercent ? source * number / 100 : number;
        if (config.Contains('+')) return source + change;
        if (config.Contains('-')) return source - change;
        return isPercent || number == 0 ? source : number;
    }
}
