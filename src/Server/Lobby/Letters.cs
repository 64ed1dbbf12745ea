using System.Collections;
using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>Brings letters to players, also to who is away, and hands over what lies in them, once.</summary>
sealed class Letters
{
    /// <summary>As many of a type as clients show.</summary>
    const int MostKept = 100;

    const int LongestWords = 200;

    /// <summary>Keeps the letters to everybody for those who are away. Nobody can log in with it.</summary>
    const string OfficeUid = Room.BotUid + "post";

    readonly Lobby _lobby;
    readonly Account? _office;

    public Letters(Lobby lobby)
    {
        _lobby = lobby;
        _office = lobby.Accounts.Load(OfficeUid, out var isDamaged);
        if (_office != null || isDamaged) return;
        _office = new(OfficeUid, []);
        lobby.Accounts.Add(_office);
    }

    // ---- writing

    /// <summary>From the game. Title and content are texts of the client's, or "@" before one and what is put into it, all parted by "|".</summary>
    public void Write(Account account, string title, string content, params IEnumerable<(string Item, int Amount)> gifts) =>
        Bring(account, new(0, _lobby.LocalTime, "", "", LetterType.System, title, content, Letter.Pack(gifts), IsRead: false, IsTaken: false));

    /// <summary>What a season that has ended brings the player.</summary>
    public void WriteSeasonPrize(Account account, IEnumerable<(string Item, int Amount)> prizes) =>
        Write(account, "SeasonPrizeTitle", "SeasonPrizeLetter", prizes.GroupBy(static prize => prize.Item, static (item, all) => (item, all.Sum(static prize => prize.Amount))));

    /// <summary>To all players there are. Without gifts it is news.</summary>
    public void WriteToAll(string title, string content, params IEnumerable<(string Item, int Amount)> gifts)
    {
        if (_office == null) return;
        var appendix = Letter.Pack(gifts);
        _office.AddLetter(new(0, _lobby.LocalTime, "", "", appendix == "" ? LetterType.SystemMessage : LetterType.System, title, content, appendix, IsRead: false, IsTaken: false));
        if (_office.Letters.Count() > MostKept) _office.RemoveLetter(_office.Letters.First().Serial);
        _lobby.Turns.Begin(_lobby.Turns.Server, BringCirculars());
    }

    /// <summary>Whoever comes in or looks meanwhile has got it already.</summary>
    IEnumerator BringCirculars()
    {
        foreach (var player in _lobby.Players.ToList())
        {
            BringCirculars(player.Account);
            yield return null;
        }
    }

    /// <summary>What was written to everybody while the player was away.</summary>
    public void BringCirculars(Account account)
    {
        if (_office == null) return;
        foreach (var letter in account.TakeCirculars(_office)) Bring(account, letter);
    }

    /// <summary>New players begin with a letter of their own.</summary>
    public void Welcome(Account account)
    {
        if (_office != null) account.SkipCirculars(_office);
        if (_lobby.Settings.WelcomeGift is not "" and var gift) Write(account, "WelcomeLetterTitle", "WelcomeLetter", (gift, 1));
    }

    /// <summary>Asks a player for something that he may have. False when he wants to hear of no wishes, or nothing of who asks.</summary>
    public bool Wish(Account from, Account other, string item, int amount, string words)
    {
        if ((bool)other.QueryAttr(PlayerAttr.dontBeRequestGift) || _lobby.Sociality.IsBlocked(other.Uid, from.Uid)) return false;
        if (amount < 1 || !Item.All.ContainsKey(item)) return false;
        BringFrom(from, other, LetterType.Request, words, (item, amount));
        return true;
    }

    void BringFrom(Account from, Account other, LetterType type, string words, params IEnumerable<(string Item, int Amount)> gifts)
    {
        var content = ChatLine.Clean(words[..Math.Min(words.Length, LongestWords)]);
        Bring(other, new(0, _lobby.LocalTime, from.Uid, from.GetText(PlayerAttr.name), type, "", content, Letter.Pack(gifts), IsRead: false, IsTaken: false));
    }

    void Bring(Account account, Letter letter)
    {
        var player = _lobby.FindPlayer(account.Uid);
        MakeRoom(account, letter.Type, player);
        account.AddLetter(letter);
        player?.SendWhenStored(Say("new", (byte)letter.Type));
    }

    /// <summary>Old letters make room for new ones, those with nothing left to do first. Gifts that wait are never thrown away.</summary>
    void MakeRoom(Account account, LetterType type, Player? player)
    {
        var kept = account.Letters.Where(letter => letter.Type == type).ToList();
        if (kept.Count < MostKept) return;
        if ((kept.Find(static letter => !letter.IsNew) ?? kept.Find(static letter => !letter.Waits)) is not { } oldest) return;
        account.RemoveLetter(oldest.Serial);
        player?.SendWhenStored(Say("delete", oldest.Serial));
        if (oldest.IsNew && player != null) Count(player);
    }

    // ---- reading

    Packet Say(params ReadOnlySpan<VarData> args) => _lobby.Messages.Custom(ServerCustom.letter, VarList.Of(args));

    void Answer(Player player, string word, List<long> serials)
    {
        if (serials.Count > 0) player.SendWhenStored(Say([word, .. serials.Select(static serial => (VarData)serial)]));
    }

    /// <summary>How many letters of each type are new. Clients do not count down what is deleted, and count down twice what they are told again.</summary>
    public void Count(Player player)
    {
        var answer = VarList.Of("unread");
        foreach (var type in Enum.GetValues<LetterType>())
        {
            answer.Add((int)type);
            answer.Add(player.Account.Letters.Count(letter => letter.Type == type && letter.IsNew));
        }
        player.SendWhenStored(_lobby.Messages.Custom(ServerCustom.letter, answer));
    }

    /// <summary>The next letters from a number on, newest first. Clients put them before those that they have.</summary>
    public void List(Player player, LetterType type, long first, int count)
    {
        BringCirculars(player.Account);
        var letters = player.Account.Letters.Where(letter => letter.Type == type && letter.Serial >= first).Take(Math.Clamp(count, 0, MostKept)).Reverse();
        player.SendWhenStored(Say("list", (byte)type, new JsonArray([.. letters.Select(static letter => letter.ToJson())]).ToJsonString()));
    }

    public void Read(Player player, IReadOnlyCollection<long> serials)
    {
        var (known, gone) = Part(player.Account, serials);
        foreach (var letter in known) player.Account.MarkLetter(letter.Serial, isTaken: false);
        Answer(player, "readed", [.. known.Select(static letter => letter.Serial)]);
        Answer(player, "delete", gone);
        if (gone.Count > 0 || known.Exists(static letter => letter.IsRead)) Count(player);
    }

    /// <summary>Whoever asks for letters that are gone has lost an answer, and gets it again.</summary>
    static (List<Letter> Known, List<long> Gone) Part(Account account, IReadOnlyCollection<long> serials)
    {
        var letters = serials.Select(account.FindLetter).OfType<Letter>().ToList();
        return (letters, [.. serials.Except(letters.Select(static letter => letter.Serial))]);
    }

    public void Delete(Player player, IReadOnlyCollection<long> serials)
    {
        var (known, gone) = Part(player.Account, serials);
        foreach (var letter in known) player.Account.RemoveLetter(letter.Serial);
        // Clients stop at the first that they do not have any more.
        Answer(player, "delete", [.. known.Select(static letter => letter.Serial), .. gone]);
        if (known.Exists(static letter => letter.IsNew)) Count(player);
    }

    /// <summary>Gives what lies in letters. What was taken before is only told again: the answer may have been lost.</summary>
    public void Take(Player player, IReadOnlyCollection<long> serials)
    {
        var (known, gone) = Part(player.Account, serials);
        var notice = new VarList();
        List<long> taken = [], told = [];
        foreach (var letter in known)
        {
            if (letter.Type == LetterType.Request)
            {
                if (Grant(player, letter)) gone.Insert(0, letter.Serial);
            }
            else if (letter.Waits)
            {
                player.Account.MarkLetter(letter.Serial, isTaken: true);
                // An item may be in the game no more.
                foreach (var (item, amount) in letter.Gifts.Where(static gift => Item.All.ContainsKey(gift.Item))) Ledger.Give(player.Account, item, amount, notice);
                taken.Add(letter.Serial);
            }
            else if (letter.Appendix != "")
            {
                told.Add(letter.Serial);
            }
        }
        player.TellObtained(notice, _lobby.Messages);
        // Clients stop at the first that they know as taken.
        Answer(player, "getAppendix", [.. taken, .. told]);
        Answer(player, "delete", gone);
        if (told.Count > 0 || gone.Count > 0) Count(player);
    }

    /// <summary>Hands over what another player wishes for, if this one has it and can part with it.</summary>
    bool Grant(Player player, Letter wish)
    {
        var gifts = wish.Gifts.ToList();
        if (_lobby.FindAccount(wish.SourceUid) is { } other && gifts is [var (item, amount)] && Ledger.TakeItem(player.Account, item, amount))
        {
            player.Account.RemoveLetter(wish.Serial);
            BringFrom(player.Account, other, LetterType.Give, "", gifts);
            player.SendWhenStored(_lobby.Messages.Info(NetClient.InfoType.tips, "GiftGiven"));
            return true;
        }
        player.Send(_lobby.Messages.Info(NetClient.InfoType.tips, "GiftNotOwned"));
        return false;
    }
}
