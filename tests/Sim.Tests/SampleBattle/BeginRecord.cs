/*
 * Serialises the opening record of a battle. A test fills or changes the fields first, and ToBytes
 * then writes them in a fixed order without field names, so whatever reads the bytes must take
 * them in the same order and widths.
 */
namespace Skarn.Sim.Tests;

/// <summary>The record with which the server begins a battle.</summary>
sealed class BeginRecord
{
    public int Seed = 1;
    public int TotalFrame;
    public List<Entry> Players = [];

    /// <summary>Those who fill the free places; none for no filling.</summary>
    public List<(string Name, int Hero, int Skin)>? Bots;

    public sealed record Entry(int Group, string Uid, int Hero)
    {
        public int Skin = 1;
        public int HeroLevel;
        public (int Id, int Level)[] Talents = [];
        public string[] Jewels = [];
    }

    public byte[] ToBytes()
    {
        var writer = new StoreArchive(1024);
        // The leading byte tells the kind of record: 0 here, while the operations that
        // TestBattle.Run packs start with 1.
        writer.WriteInt8(0);
        writer.WriteInt32(Seed);
        writer.WriteInt32(TotalFrame);
        // Counts and small numbers go out as single bytes, so 255 is the most that fits.
        writer.WriteInt8((byte)Players.Count);
        foreach (var player in Players)
        {
            writer.WriteInt8((byte)player.Group);
            writer.WriteString(player.Uid);
            writer.WriteString($"Player {player.Uid}");
            writer.WriteInt32(1);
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
        // Null writes 0; an empty list writes 1 and no bots. No count follows the flag.
        writer.WriteInt8((byte)(Bots == null ? 0 : 1));
        foreach (var (name, hero, skin) in Bots ?? [])
        {
            writer.WriteString(name);
            writer.WriteInt32(hero);
            writer.WriteInt32(skin);
        }
        return writer.GetData()[..writer.GetLength()];
    }
}
