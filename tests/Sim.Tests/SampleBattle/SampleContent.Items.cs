namespace Skarn.Sim.Tests;

static partial class SampleContent
{
    // One of each kind. They reach 100 units and are there for everybody.
    public const string Tonic = "Tonic";                // picked at once: Strength
    public const string Spring = "Spring";              // picked at once: Shield; back after 3 s
    public const string Flag = "Flag";                  // takes 1 s: Shield; back after 3 s
    public const string Book = "Book";                  // takes 2 s: the skill Boomerang on the item button
    public const string Rock = "Rock";                  // an obstacle of radius 150
    public const string Totem = "Totem";                // a line "totem" in the log each 500 ms; gone after 5 s
    public const string Shrine = "Shrine";              // Calm for camp 0 while inside, then Embers
    public const string CampDrop = "CampDrop";          // worth 2 floors and 10 score; its own camp clears it in 1 s
    public const string Wolf = "Wolf";                  // an NPC of 300 hp: drops a tonic, gives Strength, back after 3 s, at most 2

    static void AddSpawnItems(ConfigManage config)
    {
        foreach (var ball in new[] { PropItemManager.PROP_ITEM_1, PropItemManager.PROP_ITEM_2, PropItemManager.PROP_ITEM_3 })
            Add(ball, new ItemManager.bufferItem { logicType = LogicType.bufferItem });

        Add(Tonic, new ItemManager.bufferItem { logicType = LogicType.bufferItem, BufferConfigName = Strength, itemCategory = ItemManager.itemCategory.attack, pickEffect = "pick" });
        Add(Spring, new ItemManager.reGenerateItem { logicType = LogicType.reGenerateItem, BufferConfigName = Shield, reGenerateCd = 3000 });
        Add(Flag, new ItemManager.reGenerateItem { logicType = LogicType.reGenerateItem, BufferConfigName = Shield, reGenerateCd = 3000, pickTime = 1000, isCampFlag = true });
        Add(Book, new ItemManager.skillItem
        {
            logicType = LogicType.skillItem,
            uiPos = (int)RoleSkillConfig.UIBulletID.skillItem,
            pickTime = 2000,
            skills = [new(config.GetSkillIdByName(Boomerang), 100)],
        });
        Add(Rock, new ItemManager.obstacleItem { logicType = LogicType.obstacleItem, Circle_radius = 150 });
        Add(Totem, new ItemManager.heartBeatItem
        {
            logicType = LogicType.heartBeatItem,
            lifeTime = 5000,
            UpdateStep = 500,
            effectDefineBuff = [new() { effectType = EffectDefine.EffectType.debugInfo, debugInfo_info = "totem", onEventCondition = new() { tryTriggerEvent = TriggerEvent.BuffUpdate } }],
        });
        Add(Shrine, new ItemManager.regionBuffItem { logicType = LogicType.regionBuffItem, bufferConfig = Calm, leaveBufferConfig = Embers, defaultCamp = 0 });
        Add(CampDrop, new ItemManager.CampDropItem { logicType = LogicType.campDropItem, flyEffectKey = "fly", destroyPickTime = 1000, floorCount = 2, addScore = 10 });
        Add(Wolf, new ItemManager.liveItem
        {
            logicType = LogicType.liveItem,
            npcType = "BBJ",
            reliveCd = 3000,
            MaxAmount = 2,
            hp = 300,
            maxHp = 300,
            attack = 20,
            speed = 200,
            height = 100,
            radius = 50,
            DropPrefab = Tonic,
            BufferConfigName = Strength,
            aiConfigName = NpcAi,
            canCollideByPlayer = true,
        });

        void Add(string name, ItemManager.SpawnItem item)
        {
            item.relationType = RelationType.All;
            item.colliderTriggerRadius = 100;
            config.AddSpawnData(name, item);
        }
    }
}
