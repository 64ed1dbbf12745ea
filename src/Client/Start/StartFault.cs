namespace Skarn.Client;

/// <summary>Why the game cannot begin, and what the player can do. It brings its own words: the content may be what is missing.</summary>
public sealed class StartFault(string english, string chinese) : Exception(english)
{
    /// <summary>The folder that keeps what belongs to the player.</summary>
    public static StartFault Folder(string folder, Exception cause) => new(
        $"The game cannot keep anything in the folder {folder}. Make room there, or allow the game to write. ({cause.Message})",
        $"游戏无法在文件夹 {folder} 中保存数据。请清理磁盘空间，或允许游戏写入该文件夹。（{cause.Message}）");

    public static StartFault FolderInUse(string folder) => new(
        $"The game is running already with the folder {folder}. Go on there, or give this one a folder of its own: --data FOLDER",
        $"游戏已在使用文件夹 {folder} 运行。请回到已打开的游戏，或为这一个指定其他文件夹：--data FOLDER");

    /// <summary>The file proves who the player is. Without it he needs another account, for which something has to go.</summary>
    public static StartFault Secret(string file, string obstacle) => new(
        $"The file {file} is damaged, and your account cannot be opened without it. Put back a copy of it. If there is none, remove {obstacle} to begin anew.",
        $"文件 {file} 已损坏，没有它就无法打开你的账号。请用备份恢复该文件；如果没有备份，请删除 {obstacle} 后重新开始。");

    public static StartFault Accounts(string file, Exception cause) => new(
        $"The accounts in the file {file} cannot be opened. Put back a copy of it. If there is none, remove it to begin anew. ({cause.Message})",
        $"无法打开文件 {file} 中的账号数据。请用备份恢复该文件；如果没有备份，请删除它后重新开始。（{cause.Message}）");

    public static StartFault ServerKeys(string file) => new(
        $"The server's keys are not in {file}. Copy the file keys.json from the server again.",
        $"{file} 中没有服务器的密钥。请重新从服务器复制 keys.json 文件。");

    public static StartFault Content(string file) => new(
        $"A file of the game is missing or damaged: {file}. Please install the game again.",
        $"游戏文件缺失或已损坏：{file}。请重新安装游戏。");

    /// <summary>Covers the window with it. There is nothing left to do but to close the game.</summary>
    public void Show()
    {
        var text = DeviceFigures.Read().Language == "ENU" ? Message : chinese;
        CustomLogger.LoggerHandler.Error(text);
        var canvas = new Node("StartFault").Add<Canvas>();
        canvas.sortingOrder = int.MaxValue;
        canvas.Node.Add<Image>().color = new(1, 0.89f, 0.93f);
        var label = new Node("Text", canvas.Node).Add<Label>();
        label.rect.margins = new(160);
        label.color = new(0.29f, 0.13f, 0.26f);
        (label.text, label.size, label.align, label.wrap, label.rich) = (text, 26, Align.Center, true, false);
    }
}
