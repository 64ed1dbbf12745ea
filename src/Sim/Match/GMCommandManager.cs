namespace Skarn.Sim;

/// <summary>Developers' commands. They stand in the frames like all input, so recordings repeat them; who may send them is the server's business.</summary>
public sealed class GMCommandManager : ISimLogic
{
    /// <summary>What of the sender a command changes.</summary>
    enum Property
    {
        sp = 1,
        attack = 2,
        damageMul = 3,
        speedMul = 4,
        maxHpMul = 5,
        scaleMul = 6,
        canMove = 8,
    }

    /// <summary>The index that asks for the largest candy.</summary>
    const int MaxCandy = 100;

    BattleManage mBattleManager = null!;
    SkillManager mSkillManager = null!;
    ItemManager itemManager = null!;

    public override bool Init()
    {
        mBattleManager = Module<BattleManage>();
        mSkillManager = Module<SkillManager>();
        itemManager = Module<ItemManager>();
        return true;
    }

    /// <summary>Runs the commands up to the first that is unknown.</summary>
    public void OnGMCommand(ObjectID player, SimOperationGMCommand operation)
    {
        foreach (var (command, values) in operation.commands)
        {
            switch (command)
            {
                case GMCommandType.createPlayer: CreatePlayer(new(values)); break;
                case GMCommandType.destroyPlayer: DestroyPlayer(new(values)); break;
                case GMCommandType.useSkill: mSkillManager.UseSkill(new Values(values).Int("skillID"), player, chargeState: 1); break;
                case GMCommandType.setPlayerProperty or GMCommandType.setCanMove: SetPlayerProperty(player, new(values)); break;
                case GMCommandType.createCandyItem: CreateCandy(new(values)); break;
                case GMCommandType.finishBattle: FinishBattle(); break;
                default: return;
            }
        }
    }

    /// <summary>A command's values; one that is missing reads as 0 or empty.</summary>
    readonly struct Values(OrderedDictionary<string, VarData>? values)
    {
        public VarData Get(string name, VarData missing) => values?.GetValueOrDefault(name, missing) ?? missing;
        public int Int(string name) => (int)Get(name, 0);
        public string Text(string name) => (string)Get(name, "");
    }

    /// <summary>Each comes alone, without friends and outside the groups.</summary>
    void CreatePlayer(Values values)
    {
        var index = mBattleManager.mPlayerList.Count;
        var (name, hero) = (values.Text("name"), values.Int("hero"));
        var player = mBattleManager.CreatePlayer(new()
        {
            index = index,
            group = index + 1,
            uid = name,
            name = name,
            level = values.Int("level"),
            hero = hero,
            skin = values.Int("skin"),
            born = new(index + 1, new(values.Int("x"), values.Int("y"), values.Int("z")), values.Int("angle")),
            values = BattleManage.GetAiValues(hero),
            ai = true,
            aiConfigName = values.Text("aiConfig"),
        });
        if (player.IsNull) return;
        Engine.SetAttr(player, Attr.camp, index + 1);
        mBattleManager.mPlayerList.Add(player);
        Engine.SetAttr(player, Attr.propItem, values.Int("propItem"));
        Engine.SetSpringer(player, false);
    }

    /// <summary>The player keeps its place in the list: the others' indexes stay.</summary>
    void DestroyPlayer(Values values)
    {
        var name = values.Text("name");
        var found = mBattleManager.mPlayerList.Find(player => Engine.ExistsSimObject(player) && Engine.GetText(player, Attr.name) == name);
        if (!found.IsNull) Engine.DeststroySimObject(found);
    }

    static void SetPlayerProperty(ObjectID player, Values values)
    {
        var value = values.Get("intValue", 0);
        switch ((Property)values.Int("propertyName"))
        {
            case Property.sp: FightManager.AddSp(player, player, (int)value, checkLimit: true); break;
            case Property.attack: Engine.AddToAttr(player, Attr.attack, (int)value); break;
            case Property.damageMul: Engine.SetAttr(player, Attr.damageMul, value); break;
            case Property.speedMul: Engine.SetAttr(player, Attr.speedMul, value); break;
            case Property.maxHpMul: Engine.SetAttr(player, Attr.maxHpMul, value); break;
            case Property.scaleMul: Engine.SetAttr(player, Attr.scaleMul, value); break;

            case Property.canMove when (byte)values.Get("canMove", 0) != 0:
                Engine.StopMove(player);
                Engine.AddToAttr(player, Attr.cantMove, 1);
                break;

            case Property.canMove:
                Engine.AddToAttr(player, Attr.cantMove, -1);
                break;
        }
    }

    void CreateCandy(Values values)
    {
        var candy = itemManager.SpawnObject(values.Text("name"), new(values.Int("x"), values.Int("y"), values.Int("z"), values.Int("angle")));
        var index = values.Int("candyPropIndex");
        Engine.SetAttr(candy, Attr.dropItemName, index == MaxCandy ? Config.maxPropBufferConfigName : Config.propBufferConfigName?.ElementAtOrDefault(index));
    }

    void FinishBattle()
    {
        Engine.logger.Debug("GMCommand StopBattle");
        mBattleManager.BattleEnd();
    }
}
