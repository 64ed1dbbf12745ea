/*
 * Carries out what the server asks for by name and returns the result under the number that came
 * with the request. OnCustomRpc hands out the work: system information is answered at once, the
 * log after its upload, and a battle by a coroutine that downloads it, plays it and reports on its
 * frames. SendFeedback uses the same ReadLog and Upload, but starts from the client and shows the
 * player how it went.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Does what the server asks this client for, and reports back. The player is not asked.</summary>
public sealed class NetClientRpcProvider
{
    /// <summary>
    /// In bytes: 2 &lt;&lt; 20 is 2,097,152, or 2 MiB.
    /// </summary>
    const int LongestLog = 2 << 20;

    /// <summary>Who sends longer messages is disconnected.</summary>
    const int LongestAnswer = 20_000;

    static NetClientRpcProvider() => Application.Ended += static () => Instance = null!;

    public NetClientRpcProvider()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.rpc, OnCustomRpc);
    }

    public static NetClientRpcProvider Instance { get; private set; } = null!;

    static bool OnCustomRpc(VarList args)
    {
        var question = args.GetInt64(0);
        switch (args.GetString(1))
        {
            case "querySysInfo":
                Answer(question, true, Utils.GetPublicSysInfo());
                break;
            case "uploadLog":
                // On success text is the log, on failure the reason, which then goes back as the
                // answer. The upload counts as done when res is 0.
                if (ReadLog(out var text)) Upload(text, answer => Answer(question, answer.res == 0, answer.msg ?? ""));
                else Answer(question, false, text);
                break;
            case "playBattle":
                // The fourth value may be missing; Play then gets -1.
                CoroutineHandler.StartStaticCoroutine(PlayBattle(question, args.GetString(2), args.Count > 3 ? args.GetInt32(3) : -1));
                break;
        }
        return true;
    }

    /// <summary>The server checks the digests, of which only the first find room in the answer.</summary>
    static Steps PlayBattle(long question, string url, int lastFrame)
    {
        var loader = new PlayBattleLoader { genFrameMd5s = true };
        // Null while the download runs, empty once it has succeeded, else the reason why not. The
        // wait below ends with either of the last two.
        string? problem = null;
        loader.Download(url, (ok, message) => problem = ok ? "" : message);
        yield return Wait.Until(() => problem != null);
        if (problem == "" && !loader.Play(lastFrame)) problem = TextManager.GetText("CannotReplay");
        if (problem != "")
        {
            Answer(question, false, problem!);
            yield break;
        }

        var box = WaitingBox.Show("PlayBattle...");
        // Loader and box are given back in the finally, so a new way out of this block needs no
        // cleanup of its own.
        try
        {
            yield return Wait.Until(() => !loader.isPlaying);
            // The engine may still compute the last frame.
            yield return Wait.Seconds(1);
            if (loader.playState is PlayBattleLoader.PlayState.pause or PlayBattleLoader.PlayState.finish)
            {
                // Not waited for: the answer below goes out before it is known whether the digests
                // have arrived, and that is only logged.
                loader.UploadFrameMd5s(static (ok, message) => Logger.Debug($"Digests uploaded: {ok} {message}"));
                var info = loader.GetPlayFrameInfo();
                // The smaller length keeps the range valid for short texts: 25,000 characters are
                // cut to 20,000, while 300 stay 300.
                Answer(question, true, info[..Math.Min(info.Length, LongestAnswer)]);
            }
            else
            {
                Answer(question, false, TextManager.GetText("CannotReplay"));
            }
        }
        finally
        {
            loader.Release();
            if (box) box.Close();
        }
    }

    static void Answer(long question, bool succeeded, string text) => NetManager.Instance.SendCustom(ClientCustom.rpcResult, question, succeeded, text);

    /// <summary>What the player has written goes before his log. The callback hears whether it has arrived.</summary>
    public static void SendFeedback(string feedback, Action<bool>? onSent = null)
    {
        if (ReadLog(out var text))
        {
            Upload($@"{feedback}\n{text}", answer => Finish(answer.res == 0));
            return;
        }
        Logger.Error(text);
        Finish(false);

        void Finish(bool isSent)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText(isSent ? "thankFeedback" : "feedbackFail"));
            onSent?.Invoke(isSent);
        }
    }

    static void Upload(string text, Action<BaseResponse> onAnswer) =>
        WebGameApiManager.Instance.UploadClientLog(onAnswer, NetManager.Instance.ServerId, NetManager.Instance.AccUid, text);

    /// <summary>The end of the log, or why it cannot be read. It is being written meanwhile.</summary>
    static bool ReadLog(out string text)
    {
        try
        {
            // Allows others to write and delete, as the logger may have the file open; with a
            // stricter share the opening could fail.
            using var file = new FileStream(CustomLogger.LoggerHandler.logPath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            // The length is tested first, since seeking to before the beginning throws. A log of 5
            // MiB is read from 3 MiB on, which may be the middle of a line.
            if (file.Length > LongestLog) file.Seek(-LongestLog, SeekOrigin.End);
            text = new StreamReader(file).ReadToEnd();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // A file that is missing, locked or forbidden ends here as a message; exceptions of
            // other kinds go on to the caller.
            text = e.Message;
            return false;
        }
    }
}
