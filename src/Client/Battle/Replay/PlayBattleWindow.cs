/*
 * Connects the controls of a window to its own PlayBattleLoader, which does the downloading,
 * playing and uploading. Buttons call the loader; its state and frame events come back through
 * ShowState and ShowFrame, which alone follow the course of a replay. Once the engine rests, the
 * type box and, for some types, the object box choose what is queried from it. Closing the window
 * ends the replay and gives the engine back.
 */
using System.Globalization;
using Skarn.Sim;
using static Skarn.Client.PlayBattleLoader;

namespace Skarn.Client;

/// <summary>For testers: plays a stored battle again, stops where they like, and shows what the engine holds there.</summary>
public sealed class PlayBattleWindow : Window
{
    /// <summary>
    /// The order is that of the entries in playInfoTypeBox: OnInit builds them from this list, and
    /// ChooseType and ChooseObject use the selected index to look up the type here.
    /// </summary>
    static readonly SimEngineInfoType[] InfoTypes =
    [
        SimEngineInfoType.currentFrameMd5,
        SimEngineInfoType.currentFrameAllObjectMd5,
        SimEngineInfoType.currentFrameObjectMd5s,
        SimEngineInfoType.currentFrameObjInfo,
        SimEngineInfoType.currentFrameAllHeartbeatMd5,
        SimEngineInfoType.currentFrameObjHeartbeat,
    ];

    public InputField downloadUrlInput = null!, playFrameInput = null!;
    public Button downloadButton = null!, playButton = null!, stopButton = null!, showResultButton = null!, copyButton = null!;
    public Button uploadFrameMd5sButton = null!, uploadFrameInfoButton = null!;
    public Label downloadButtonText = null!, playButtonText = null!, frameText = null!, infoText = null!, playInfoText = null!;
    public Slider progressSlider = null!;
    public DropDown playInfoTypeBox = null!, playInfoSecondBox = null!;
    public Toggle genFrameMd5Toggle = null!;
    public Image playSign = null!;
    public Sprite? goOn, pause;

    readonly PlayBattleLoader mBattleLoader = new();

    int FrameCount => mBattleLoader.battleData?.frames.Count ?? 0;

    /// <summary>Players count from 1. Without a number the battle is played to its end.</summary>
    int PauseFrame => int.TryParse(playFrameInput.text, CultureInfo.InvariantCulture, out var frame) ? frame - 1 : -1;

    /// <summary>
    /// Null while a battle is computed and also when there is no engine; the callers then leave the
    /// display as it is.
    /// </summary>
    ISimEngine? RestingEngine => mBattleLoader.IsEngineRunning ? null : ISimEngine.Instance;

    protected override void OnInit()
    {
        downloadButton.onClick += Download;
        playButton.onClick += Play;
        stopButton.onClick += () => mBattleLoader.Stop(PlayState.none);
        showResultButton.onClick += CompareResults;
        copyButton.onClick += Copy;
        playInfoTypeBox.onChanged += ChooseType;
        playInfoSecondBox.onChanged += ChooseObject;
        genFrameMd5Toggle.onChanged += KeepDigests;
        uploadFrameMd5sButton.onClick += () => mBattleLoader.UploadFrameMd5s(ShowUploaded);
        uploadFrameInfoButton.onClick += () => mBattleLoader.UploadFrameInfo(ShowUploaded);
        mBattleLoader.OnPlayStateChanged += (_, state) => ShowState(state);
        mBattleLoader.OnCurrentFrameChanged += ShowFrame;

        playInfoTypeBox.options = [.. InfoTypes.Select(static type => $"{type}")];
        playInfoTypeBox.interactable = playInfoSecondBox.interactable = false;
        // Brings the loader's flag and the upload button in line with the toggle before anybody
        // touches it.
        KeepDigests(genFrameMd5Toggle.isOn);
        // What testers mostly want to see again.
        if (NetBattleInfo.Instance?.GetHistoryItems() is [var last, ..]) downloadUrlInput.text = $"{WebGameApiManager.GameApiUrl.TrimEnd('/')}/{last.battleUid}.battle";
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Stop comes first because Release ends the frame routine without changing the play state,
        // which would stay at play or pause. Release is still needed: Stop does nothing while
        // content is loading, and it keeps the engine.
        mBattleLoader.Stop(PlayState.none);
        mBattleLoader.Release();
    }

    void Download()
    {
        if (downloadUrlInput.text == "")
        {
            MessageBox.Show(null, TextManager.GetText("Tips"), TextManager.GetText("request_battle_data_download"));
            return;
        }
        infoText.text = "";
        // Every download is written to the same local file, so a second one has to wait until
        // ShowDownloaded opens the button again, on success or failure.
        downloadButton.interactable = false;
        mBattleLoader.Download(downloadUrlInput.text.Trim(), ShowDownloaded);
    }

    void ShowDownloaded(bool ok, string message)
    {
        // Closing does not stop the download routine, so the answer may come when the window is
        // gone.
        if (!this) return;
        downloadButton.interactable = true;
        // After a failure the loader holds no battle: GetInfo gives an empty text and FrameCount
        // 0, so the old battle's details vanish without a case of their own.
        infoText.text = mBattleLoader.GetInfo();
        playInfoText.text = "";
        frameText.text = $"0/{FrameCount}";
        progressSlider.value = 0;
        if (!ok) MessageBox.Show(null, TextManager.GetText("Error"), message);
    }

    void Play()
    {
        switch (mBattleLoader.playState)
        {
            case PlayState.play:
                mBattleLoader.Pause();
                break;
            case PlayState.pause:
                // The input is read anew, so a tester can type the next stop while paused. With
                // 100 typed, PauseFrame is 99 and frames 0 to 99 are given to the engine; going on
                // with 100 still there pauses again before frame 100.
                mBattleLoader.Resume(PauseFrame);
                break;
            default:
                // Play also refuses when nothing is loaded or a start is still loading its
                // content. Those cases stay silent; the message is for a real battle or a foreign
                // engine in the way.
                if (!mBattleLoader.Play(PauseFrame) && mBattleLoader is { battleData: not null, isPlaying: false }) MessageBox.Show(null, TextManager.GetText("Tips"), TextManager.GetText("CannotReplay"));
                break;
        }
    }

    void ShowState(PlayState state)
    {
        if (!this) return;
        playButtonText.text = TextManager.GetText(state switch { PlayState.play => "pause_play", PlayState.pause => "continue_play", _ => "start_play" });
        playSign.sprite = state == PlayState.play ? pause : goOn;
        playInfoTypeBox.interactable = state != PlayState.play;
        // The engine gets this setting when it is created, so a change during a play or a pause
        // would not reach it.
        genFrameMd5Toggle.interactable = state is PlayState.none or PlayState.finish;
        playInfoSecondBox.interactable = false;
        if (state == PlayState.play || ISimEngine.Instance == null) return;
        // What was shown is of another frame.
        playInfoSecondBox.options = [];
        playInfoTypeBox.selectedIndex = -1;
    }

    void ShowFrame(int frame)
    {
        frameText.text = $"{frame}/{FrameCount}";
        progressSlider.maxValue = FrameCount;
        progressSlider.value = frame;
    }

    void CompareResults()
    {
        // The texts must be equal to the letter. A replay that has not reached its end has an
        // empty result, and that is shown as the engine's side of a mismatch.
        if (mBattleLoader.battleData is not { battleResult: var recorded }) return;
        var played = mBattleLoader.simBattleResult;
        playInfoText.text = recorded == played
            ? $"Result Match\n{recorded}"
            : $"Result Not Match\nResult In Battle Data:\n{recorded}\n\nResult In SimEngine:\n{played}";
    }

    void Copy()
    {
        if (playInfoText.text != "") Clipboard.Text = playInfoText.text;
    }

    void ChooseType(int index)
    {
        if (index < 0 || RestingEngine is not { } engine) return;
        var ofObjects = InfoTypes[index] is SimEngineInfoType.currentFrameObjInfo or SimEngineInfoType.currentFrameObjHeartbeat;
        playInfoSecondBox.interactable = ofObjects;
        if (ofObjects)
        {
            // The entries are the object ids as text, and ChooseObject hands the chosen text back
            // to QueryInfo as its argument.
            playInfoSecondBox.options = engine.GetObjects().ConvertAll(static objId => $"{objId}");
            playInfoSecondBox.selectedIndex = -1;
        }
        else
        {
            playInfoText.text = engine.QueryInfo(InfoTypes[index], "");
        }
    }

    void ChooseObject(int index)
    {
        // The check of interactable also protects the type index below: ChooseType opens this box
        // only for a chosen type, and ShowState closes it before setting that index to -1.
        if (index < 0 || index >= playInfoSecondBox.options.Count || !playInfoSecondBox.interactable || RestingEngine is not { } engine) return;
        playInfoText.text = engine.QueryInfo(InfoTypes[playInfoTypeBox.selectedIndex], playInfoSecondBox.options[index]);
    }

    void KeepDigests(bool on) => mBattleLoader.genFrameMd5s = uploadFrameMd5sButton.interactable = on;

    /// <summary>
    /// Uses nothing of the window, so an answer that comes after closing needs no check.
    /// </summary>
    static void ShowUploaded(bool ok, string message)
    {
        if (ok) MessageBox.Show(null, TextManager.GetText("Tips"), TextManager.GetText("upload_success"));
        else MessageBox.Show(null, TextManager.GetText("Error"), TextManager.GetText("upload_failed") + TextManager.GetText(message));
    }
}
