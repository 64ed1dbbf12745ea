/*
 * Holds the player's letters in two collections that belong together: mLetterTypeDictionary gives
 * the order of serial numbers per type, mLetterDictionary the letter for each number. Methods such
 * as GetLetterList and SetReaded send a command; OnLetter receives the answer, changes collections
 * and flags, and raises the events. AddLetters and RemoveLetter must keep both collections in
 * step, as GetLetterList looks letters up without a check. Unread counts come from the server and
 * are adjusted here between its answers. Once StartQueryUnread has asked for them, a restored
 * connection asks again.
 */
using System.Text.Json;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The player's letters as far as the client has asked for them. The server keeps them all; what is done with them shows here when it has answered.
/// </summary>
public sealed partial class NetLetterInfo
{
    /// <summary>Of one type.</summary>
    public const int MaxPageSize = 100;

    /// <summary>Seconds between two requests for letters of the same type.</summary>
    const double QueryPause = 5;

    /// <summary>Seconds: not everybody shall ask the moment he has entered the lobby.</summary>
    const float ShortestDelay = 1, LongestDelay = 5;

    static NetLetterInfo() => Application.Ended += static () => Instance = null!;

    public delegate void LetterListEvent(LetterType letterType);
    public delegate void LetterDeleteEvent(LetterType letterType, long serialNo);
    public delegate void LetterEvent(Letter letter);
    public delegate void NewLetterEvent(LetterType letterType);

    /// <summary>The numbers of the letters, newest first.</summary>
    Dictionary<LetterType, List<long>> mLetterTypeDictionary = [];
    Dictionary<long, Letter> mLetterDictionary = [];
    Dictionary<LetterType, int> mUnreadedLetters = [];

    // Game time, as the device's clock may be set back.
    Dictionary<LetterType, double> mLastQueryLetterTimeDictionary = [];
    /// <summary>
    /// Stays set after the routine has ended, which marks that the question was asked and keeps
    /// StartQueryUnread from asking twice.
    /// </summary>
    Routine? mQueryNewLetterRoutine;

    public NetLetterInfo()
    {
        Instance = this;
        // The lists per type must exist before the first answer can reach OnLetter.
        ClearData();
        NetManager.Instance.regCustomHandler(ServerCustom.letter, OnLetter);
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetLetterInfo Instance { get; private set; } = null!;

    public event LetterListEvent? OnLetterListUpdated;
    public event LetterDeleteEvent? OnLetterDeleted;
    public event LetterEvent? OnLetterReaded;
    public event LetterEvent? OnLetterAppendixGetted;
    public event NewLetterEvent? OnNewLetter;
    public event Action? OnReceiveUnreaded;
    public event Action? OnDontBeRequestGiftChanged;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    /// <summary>Whoever logs in next has letters of his own.</summary>
    public void ClearData()
    {
        // A type without a list here is refused by AddLetters and makes GetLetterList throw.
        mLetterTypeDictionary = new() { [LetterType.Give] = [], [LetterType.Request] = [], [LetterType.System] = [], [LetterType.SystemMessage] = [] };
        mLetterDictionary = [];
        mUnreadedLetters = [];
        mLastQueryLetterTimeDictionary = [];
    }

    /// <summary>
    /// A routine that still waits will ask by itself, and after StopQueryUnread the field is null,
    /// so just a finished one leads to a new question here.
    /// </summary>
    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            Player?.AddAttrCallback(PlayerAttr.dontBeRequestGift, DontBeRequestGiftCallback);
            // Letters may have come while the connection was broken.
            if (mQueryNewLetterRoutine is { IsDone: true }) QueryUnreadCount();
        }
        else if (oldStatus == NetStatus.ingame)
        {
            Player?.RemoveAttrCallback(PlayerAttr.dontBeRequestGift, DontBeRequestGiftCallback);
        }
    }

    void DontBeRequestGiftCallback(AttrCallbackPara para) => OnDontBeRequestGiftChanged?.Invoke();

    // ---- how many are new

    /// <summary>Asks once, a moment later, until <see cref="StopQueryUnread"/>.</summary>
    public void StartQueryUnread() => mQueryNewLetterRoutine ??= CoroutineHandler.StartStaticCoroutine(QueryNewLetterRoutine());

    public void StopQueryUnread()
    {
        CoroutineHandler.StopStaticCoroutine(mQueryNewLetterRoutine);
        mQueryNewLetterRoutine = null;
    }

    Steps QueryNewLetterRoutine()
    {
        // NextSingle gives 0 up to but not including 1, so the wait lies between 1 and 5 seconds;
        // 0.5 gives 3.
        yield return Wait.Seconds(ShortestDelay + Random.Shared.NextSingle() * (LongestDelay - ShortestDelay));
        QueryUnreadCount();
    }

    public void QueryUnreadCount() => NetManager.Instance.SendCustom(ClientCustom.letter, "unread");

    public int GetAllUnreadCount() => mUnreadedLetters.Values.Sum();

    public int GetUnreadCount(LetterType letterType) => mUnreadedLetters.GetValueOrDefault(letterType);

    /// <summary>Until the server counts anew.</summary>
    void CountDown(LetterType letterType)
    {
        // A type that the server did not count has no entry, and lowering it would throw.
        if (mUnreadedLetters.ContainsKey(letterType)) mUnreadedLetters[letterType]--;
        OnReceiveUnreaded?.Invoke();
    }

    // ---- what the player wants

    public Letter? GetLetter(long serial_no) => mLetterDictionary.GetValueOrDefault(serial_no);

    /// <summary>Those that are here. Newer ones are asked for.</summary>
    public List<Letter> GetLetterList(LetterType letterType)
    {
        var letters = mLetterTypeDictionary[letterType].ConvertAll(serial => mLetterDictionary[serial]);
        // With 30 letters held and 120 as the newest number, this asks for up to 70 from 121 on;
        // with none held, for 100 from 0. The list returned was made before the answer, which
        // OnLetterListUpdated announces.
        QueryLetterList(letterType, letters is [var newest, ..] ? newest.serialNo + 1 : 0, MaxPageSize - letters.Count);
        return letters;
    }

    public void QueryLetterList(LetterType letterType, long startSerialNo, int count)
    {
        // A request within the pause is dropped without notice, so callers must not count on an
        // answer.
        if (HasJustAsked(letterType)) return;
        Logger.Debug($"QueryLetterList, {letterType},{startSerialNo}");
        NetManager.Instance.SendCustom(ClientCustom.letter, "list", (byte)letterType, startSerialNo, count);
        mLastQueryLetterTimeDictionary[letterType] = Time.Now;
    }

    /// <summary>
    /// Asked for at 10, a type is refused at 14.9 and free again at 15. One not asked for yet is
    /// free.
    /// </summary>
    bool HasJustAsked(LetterType letterType) => mLastQueryLetterTimeDictionary.TryGetValue(letterType, out var last) && Time.Now - last < QueryPause;

    /// <summary>For a letter that has come too late for the last list, and too soon for the next.</summary>
    Steps QueryLateLetter(LetterType letterType)
    {
        // Remembered across the wait, so that a letter for one player does not cause a request in
        // the name of the next.
        var player = Player;
        yield return Wait.Seconds((float)QueryPause);
        if (player != null && player == Player) GetLetterList(letterType);
    }

    public void SetReaded(long[] serialNoList) => Send("readed", serialNoList);

    public void DeleteLetter(long[] serialNoList)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("DeleteLetter")) Send("delete", serialNoList);
    }

    /// <summary>Takes what lies in letters, or grants what they wish for.</summary>
    public void GetAppendix(long[] serialNoList) => Send("getAppendix", serialNoList);

    static void Send(string command, long[] serials)
    {
        // Each serial becomes an argument of its own after the command, the same form that Serials
        // reads from the answer.
        if (serials.Length > 0) NetManager.Instance.SendCustom(ClientCustom.letter, [command, .. serials.Select(static serial => (VarData)serial)]);
    }

    /// <summary>Whether the player wants to hear of nobody's wishes.</summary>
    public bool dontBeRequestGift => Player is { } player && (bool)player.QueryAttr(PlayerAttr.dontBeRequestGift);

    public void DontBeRequest(bool value)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("DontBeRequest")) NetManager.Instance.SendCustom(ClientCustom.letter, "dontBeRequest", value);
    }

    // ---- what the server answers

    bool OnLetter(VarList args)
    {
        if (args.Count == 0) return false;
        switch (args.GetString(0))
        {
            case "unread":
                mUnreadedLetters = [];
                // Pairs of type and count follow the command: "unread", 1, 3, 4, 2 means three
                // Request and two System letters. Types left out count as 0, and a last argument
                // without a partner is ignored.
                for (var value = 1; value + 1 < args.Count; value += 2) mUnreadedLetters[(LetterType)args.GetInt32(value)] = args.GetInt32(value + 1);
                OnReceiveUnreaded?.Invoke();
                return true;
            case "list":
                return AddLetters((LetterType)args.GetInt8(1), args.GetString(2));
            case "readed":
                foreach (var serial in Serials(args)) MarkReaded(serial);
                return true;
            case "delete":
                // Runs RemoveLetter for its effect, one serial after the other, and ends at the
                // first that is not held.
                return Serials(args).All(RemoveLetter);
            case "getAppendix":
                if (!Serials(args).All(MarkGetted)) return false;
                // The command is one of the arguments, so 4 of them mean 3 letters.
                PopInfoWindow.ShowInfo(TextManager.GetText("letterAppendixGettedPopTips", args.Count - 1));
                return true;
            case "new":
                var letterType = (LetterType)args.GetInt8(1);
                // Checked before OnNewLetter, as a listener that calls GetLetterList would itself
                // start the pause and make this true.
                if (HasJustAsked(letterType)) CoroutineHandler.StartStaticCoroutine(QueryLateLetter(letterType));
                OnNewLetter?.Invoke(letterType);
                mUnreadedLetters[letterType] = GetUnreadCount(letterType) + 1;
                OnReceiveUnreaded?.Invoke();
                return true;
            default:
                return true;
        }
    }

    /// <summary>
    /// Needs at least the command in args, which OnLetter has checked; the range would otherwise
    /// get a negative count and throw.
    /// </summary>
    static IEnumerable<long> Serials(VarList args) => Enumerable.Range(1, args.Count - 1).Select(args.GetInt64);

    bool AddLetters(LetterType letterType, string json)
    {
        if (!mLetterTypeDictionary.TryGetValue(letterType, out var serials))
        {
            Logger.Error($"mLetterDictionary not exists lettertype:{letterType}");
            return false;
        }
        try
        {
            // Letter.Read copies the values out, so the letters outlive the document.
            using var rows = JsonDocument.Parse(json);
            // From the end, as each comes to the front.
            foreach (var row in rows.RootElement.EnumerateArray().Reverse())
            {
                var letter = Letter.Read(row);
                if (mLetterDictionary.ContainsKey(letter.serialNo))
                {
                    Logger.Error($"letter list failed, exist same serialNo, {letter.serialNo}");
                }
                else if (letter.type != letterType)
                {
                    // RemoveLetter finds the list by the letter's own type, so a letter must not
                    // stand in the list of another.
                    Logger.Error($"letter list failed, letterType not match, {letter.serialNo}, {letterType}");
                }
                else
                {
                    mLetterDictionary.Add(letter.serialNo, letter);
                    // Rows 9, 8, 7 are taken as 7, 8, 9, so a list that held 5 becomes 9, 8, 7, 5.
                    serials.Insert(0, letter.serialNo);
                }
            }
            if (rows.RootElement.GetArrayLength() > 0) OnLetterListUpdated?.Invoke(letterType);
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException or ArgumentException)
        {
            // Rows taken before the bad one stay, and the answer still counts as handled.
            Logger.Error($"letter list failed, {e.Message}");
        }
        return true;
    }

    void MarkReaded(long serial)
    {
        // An unknown or already read letter is passed over, so a repeated answer does not count
        // down twice.
        if (GetLetter(serial) is not { readed: false } letter) return;
        letter.readed = true;
        OnLetterReaded?.Invoke(letter);
        // With a gift in it, it stays new until that is taken.
        if (letter.appendixGetted) CountDown(letter.type);
    }

    bool RemoveLetter(long serial)
    {
        if (!mLetterDictionary.Remove(serial, out var letter)) return false;
        var serials = mLetterTypeDictionary[letter.type];
        // A full list makes GetLetterList ask for 0 letters, so the step from 100 to 99 is when
        // one more is worth a request.
        serials.Remove(serial);
        // The server may have more than it could show.
        if (serials.Count == MaxPageSize - 1) QueryLetterList(letter.type, serials[0] + 1, 1);
        OnLetterDeleted?.Invoke(letter.type, serial);
        return true;
    }

    bool MarkGetted(long serial)
    {
        if (GetLetter(serial) is not { appendixGetted: false } letter) return false;
        // Setting both flags makes a later "readed" answer stop early in MarkReaded, so the letter
        // is not counted down again. One that was read with its gift still inside was not counted
        // then and is counted here.
        letter.readed = letter.appendixGetted = true;
        CountDown(letter.type);
        OnLetterAppendixGetted?.Invoke(letter);
        return true;
    }
}
