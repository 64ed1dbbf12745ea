namespace Skarn.Sim;

/// <summary>Begins a battle: what all peers must share. It stands alone in the first frame.</summary>
public sealed class BeginRecord
{
    /// <summary>Of all random numbers.</summary>
    public int Seed = 1;

    /// <summary>The frame in which the time is over.</summary>
    public int TotalFrame;

    /// <summary>In the order of their indexes.</summary>
    public List<Entry> Players = [];

    /// <summary>Those who fill the free places, group by group: exactly as many as there are; none for no filling.</summary>
    public List<(string Name, int Hero, int Skin)>? Bots;

    public sealed record Entry(int Group, string Uid, int Hero)
    {
        public string Name = "";
        public int Level = 1;
        public int Skin = 1;
        public int HeroLevel;
        public (int Id, int Level)[] Talents = [];
        public string[] Jewels = [];
    }

    public void WriteTo(StoreArchive writer)
    {
        writer.WriteInt8(FrameWriter.BattleBeginRecord);
        writer.WriteInt32(Seed);
        writer.WriteInt32(TotalFrame);
        writer.WriteInt8((byte)Players.Count);
        foreach (var player in Players)
        {
            writer.WriteInt8((byte)player.Group);
            writer.WriteString(player.Uid);
            writer.WriteString(player.Name);
            writer.WriteInt32(player.Level);
            writer.WriteInt32(player.Hero);
            writer.WriteInt32(player.Skin);
            writer.WriteInt8((byte)player.HeroLevel);
            writer.WriteInt8((byte)player.Talents.Length);
            foreach (var (id, level) in player.Talents)
            {
                writer.WriteInt8((byte)id);
                writer.WriteInt8((byte)level);
            }
            writer.WriteInt8((byte)player.Jewels.Length);
            foreach (var jewel in player.Jewels) writer.WriteString(jewel);
        }
        writer.WriteBoolean(Bots != null);
        foreach (var (name, hero, skin) in Bots ?? [])
        {
            writer.WriteString(name);
            writer.WriteInt32(hero);
            writer.WriteInt32(skin);
        }
    }
}
