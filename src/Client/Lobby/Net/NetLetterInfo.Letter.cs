/*
 * Turns one row of the server's letter list into a Letter and works out what windows show of it.
 * AddLetters hands each row to Letter.Read, which picks the cells by position and keeps title,
 * content and appendix as raw text. The show properties and appendixList derive their result from
 * that text anew at each access. After reading, just readed and appendixGetted change: MarkReaded
 * and MarkGetted set them when the server has answered.
 */
using System.Text.Json;

namespace Skarn.Client;

public sealed partial class NetLetterInfo
{
    /// <summary>
    /// The numbers travel to and from the server, so a member's value must not change.
    /// </summary>
    public enum LetterType
    {
        /// <summary>Another player wishes for something.</summary>
        Request = 1,
        /// <summary>Another player has given something.</summary>
        Give = 2,
        SystemMessage = 3,
        System = 4,
    }

    public enum AppendixState { None, Has, Getted }

    /// <summary>The cells of a letter in the server's lists.</summary>
    public enum LetterItemEnum { serialNo, sendTime, srcUid, srcName, type, title, content, appendix, readed, appendixGetted, count }

    /// <summary>Something that lies in a letter.</summary>
    public sealed record Appendix(string id, int amount);

    public sealed class Letter
    {
        /// <summary>The number by which the server knows it.</summary>
        public required long serialNo { get; init; }
        /// <summary>
        /// Read from an OLE date, a count of days from 30 December 1899: 2.5 is noon on 1 January
        /// 1900.
        /// </summary>
        public required DateTime sendTime { get; init; }
        public required string srcUid { get; init; }
        public required string srcName { get; init; }
        public required LetterType type { get; init; }
        public required string title { get; init; }
        public required string content { get; init; }
        /// <summary>What lies in it, as JSON.</summary>
        public required string appendix { get; init; }
        public bool readed { get; set; }
        public bool appendixGetted { get; set; }

        bool IsFromPlayer => type is LetterType.Request or LetterType.Give;

        /// <summary>
        /// A request names what is wished for, so there is nothing to take from it even with a
        /// filled appendix. A Give letter with a filled appendix is Has until appendixGetted turns
        /// true, then Getted.
        /// </summary>
        public AppendixState appendixState =>
            appendix == "" || type == LetterType.Request ? AppendixState.None : appendixGetted ? AppendixState.Getted : AppendixState.Has;

        public string showTitle => type switch
        {
            LetterType.Give => TextManager.GetText("beGivedGiftTitle"),
            LetterType.Request => TextManager.GetText("beRequestGiftTitle"),
            _ => Utils.TransferServerText(title),
        };

        // What other players write is no text for a label yet.
        public string showContent => IsFromPlayer
            ? TextManager.GetText(type == LetterType.Give ? "beGivedGiftContent" : "beRequestGiftContent",
                TextManager.WithoutTags(srcName), showAppendixDesc, TextManager.WithoutTags(TextManager.Filter(content, '*')))
            : Utils.TransferServerText(content);

        /// <summary>
        /// Players' letters list names, two items giving two names with a comma between; system
        /// letters put only the number of items into the text. Without a readable list the result
        /// is empty.
        /// </summary>
        public string showAppendixDesc => appendixList switch
        {
            null => "",
            var items when IsFromPlayer => string.Join(',', items.Select(static item => NameOf(item.id))),
            var items => TextManager.GetText("systemLetterAppendixDesc", items.Count),
        };

        /// <summary>Heroes and skins are not called by their item's id.</summary>
        static string NameOf(string id) => ToolItemDataSet.GetItem(id) switch
        {
            HeroItemData hero => RoleNameDatabase.GetRoleName(hero.heroIndex),
            SkinItemData skin => RoleNameDatabase.GetRoleSkinName(skin.heroIndex, skin.skinIndex),
            _ => TextManager.GetText(id),
        };

        public List<Appendix>? appendixList
        {
            get
            {
                // Empty text is not valid JSON and would end in the error log, though a letter
                // without gifts is normal.
                if (appendix == "") return null;
                try
                {
                    return JsonSerializer.Deserialize<List<Appendix>>(appendix);
                }
                catch (JsonException e)
                {
                    Logger.Error($"letter {serialNo} has no list of gifts, {e.Message}");
                    return null;
                }
            }
        }

        /// <summary>Fails for what is no letter.</summary>
        internal static Letter Read(JsonElement cells)
        {
            // The member count comes last and equals 10, the number of cells before it. A longer
            // row passes and its extra cells are ignored.
            if (cells.GetArrayLength() < (int)LetterItemEnum.count) throw new FormatException($"a letter of {cells.GetArrayLength()} cells");
            return new()
            {
                serialNo = Cell(LetterItemEnum.serialNo).GetInt64(),
                sendTime = DateTime.FromOADate(Cell(LetterItemEnum.sendTime).GetDouble()),
                srcUid = Cell(LetterItemEnum.srcUid).ToString(),
                srcName = Cell(LetterItemEnum.srcName).ToString(),
                type = (LetterType)Cell(LetterItemEnum.type).GetInt32(),
                title = Cell(LetterItemEnum.title).ToString(),
                content = Cell(LetterItemEnum.content).ToString(),
                appendix = Cell(LetterItemEnum.appendix).ToString(),
                readed = Cell(LetterItemEnum.readed).GetBoolean(),
                appendixGetted = Cell(LetterItemEnum.appendixGetted).GetBoolean(),
            };

            // The enum's order is the row's order, so a new member must match the server's layout.
            // GetInt64 and its like throw for a cell of the wrong kind, which AddLetters catches.
            JsonElement Cell(LetterItemEnum cell) => cells[(int)cell];
        }
    }
}
