/*
 * Shows a server's name and status, and passes its id on when clicked.
 */
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>The button of one server.</summary>
[FindsControls]
public sealed class ServerSelector : Component
{
    public Label? textServerName;
    public Image? imgServerStatus;

    [JsonIgnore] public string ServerId { get; set; } = "";
    [JsonIgnore] public Action<string>? OnSelected { get; set; }
    [JsonIgnore] public string serverName { set => textServerName?.text = value; }
    [JsonIgnore] public Sprite statusSprite { set => imgServerStatus?.sprite = value; }

    /// <summary>
    /// Id and handler are read at the click, so the button can be given another server without
    /// being connected again.
    /// </summary>
    protected override void OnCreated() => Get<Button>()?.onClick += () => OnSelected?.Invoke(ServerId);
}
