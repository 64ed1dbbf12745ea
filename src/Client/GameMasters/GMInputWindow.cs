/*
 * Lets a game master walk down the command tree of GMClient, edit the words on the way and send
 * the result, and displays the server's answers. GMClient holds the selection, the answers and the
 * counts of unseen ones, so they outlast the closing of this window, which rebuilds its lists from
 * them. A click on a row changes the selection there, and its event leads back to ShowCommand;
 * answers arrive the same way at ShowData. Both events are joined in OnShow and left in OnClose.
 */
namespace Skarn.Client;

/// <summary>What game masters see of <see cref="GMClient"/>: the command that they put together, and what the server has told.</summary>
public sealed class GMInputWindow : Window
{
    public PageContainer bars = null!, dataBars = null!;
    /// <summary>How many answers are new: of all kinds, and of each.</summary>
    public Label newData = null!, newFeedback = null!, newRooms = null!, newTables = null!;

    public ListView path = null!, choices = null!;
    public Button sendButton = null!;
    public Image sendImage = null!;
    public Label sendLabel = null!;
    /// <summary>Of the button, as long as something is missing and when the command is whole.</summary>
    public Sprite menuSprite = null!, commandSprite = null!;
    public TextStyle menuStyle = null!, commandStyle = null!;

    public ListView feedback = null!, room = null!, table = null!;
    public Grid cells = null!;
    public Node roomData = null!;
    public Label roomTime = null!, tableTitle = null!;
    public Button refreshRoom = null!, refreshTable = null!;

    /// <summary>
    /// Null once the client is gone, so code that may run that late has to test GMClient.current
    /// first, as OnClose does.
    /// </summary>
    static GMClient Client => GMClient.current!;

    public override bool TakesBackKey => true;

    protected override void OnInit()
    {
        // The key is the node that ShowCommand gave to the row: a click in the path goes back up
        // to it, one in the choices goes a step down.
        path.onItemClick += static row => Client.Select((Node)row.key!);
        choices.onItemClick += static row => Client.Select((Node)row.key!);
        sendButton.onClick += static () =>
        {
            // Only a node without children ends a command; on any other the button does nothing.
            if (Client.selectNode.Children.Count == 0) Send(Client.selectNode);
        };
        refreshRoom.onClick += static () => Send(Client.SendRoomPlayerList);
        refreshTable.onClick += static () => Send(Client.SendRecord);
        // Some, such as a battle's uid, are needed elsewhere and too long to be read here.
        table.onItemClick += static cell => UtilFunc.CopyText(((GMRow)cell).label.text);
        // ShowData fills only the page in view, so a change of either page has to call it.
        bars.onCurrentPageChanged += _ => ShowData();
        dataBars.onCurrentPageChanged += _ => ShowData();
    }

    static void Send(Node command)
    {
        // False comes back when a word does not parse, such as "abc" behind the colon of an int32.
        if (!Client.SendbyNode(command)) PopInfoWindow.ShowInfo(TextManager.GetText("GMWrongValue"));
    }

    protected override void OnShow()
    {
        Client.onSelected += ShowCommand;
        Client.onReceived += ShowData;
        Client.OnShow.Raise();
        // Selection and answers may have changed while the window was not listening, so both
        // halves are built once here.
        ShowCommand();
        ShowData();
    }

    protected override void OnClose()
    {
        if (!GMClient.current) return;
        Client.onSelected -= ShowCommand;
        Client.onReceived -= ShowData;
        Client.OnClose.Raise();
    }

    /// <summary>A question over it answers first.</summary>
    protected override void OnAfterFrame()
    {
        if (!Input.BackPressed || !HasBackKey) return;
        Input.UseBack();
        Close();
    }

    // ---- commands

    void ShowCommand()
    {
        path.Clear();
        // ShowWord ties the input to the node's name, so what is typed lives in the tree and is
        // read from there when the command is sent.
        foreach (var node in Client.PathTo(Client.selectNode)) ((GMRow)path.AddItem(node)!).ShowWord(node);
        path.scrollPosition = 0;
        choices.Clear();
        // The label fills in missing parts: a node named "heal" reads "<string>[]:heal".
        foreach (var node in Client.selectNode.Children) ((GMRow)choices.AddItem(node)!).label.text = new GMParameter(node.Name).label;
        var isWhole = Client.selectNode.Children.Count == 0;
        sendImage.sprite = isWhole ? commandSprite : menuSprite;
        sendLabel.outlineColor = (isWhole ? commandStyle : menuStyle).outlineColor;
    }

    // ---- answers

    /// <summary>What is shown is new no more.</summary>
    void ShowData()
    {
        // While the window is hidden nothing is marked as seen, and the counts go on growing.
        if (!IsShow) return;
        var counts = Client.dataTypeBarState;
        if (bars.currentPageIndex == 1)
        {
            // The page index is also the index of the count, so the pages must keep the order
            // lines, rooms, tables. Clearing comes before the counts are shown, so that the open
            // page's own mark goes out at once.
            counts[dataBars.currentPageIndex] = 0;
            switch (dataBars.currentPageIndex)
            {
                case 0: ShowFeedback(); break;
                case 1: ShowRoom(); break;
                case 2: ShowTable(); break;
            }
        }
        ShowCount(newData, counts.Sum());
        ShowCount(newFeedback, counts[0]);
        ShowCount(newRooms, counts[1]);
        ShowCount(newTables, counts[2]);
    }

    static void ShowCount(Label label, int count)
    {
        label.text = count < 1 ? "***" : $"!{count}";
        label.color = Color.Parse(count < 1 ? "#B79CB0" : "#E0305E");
    }

    void ShowFeedback()
    {
        feedback.Clear();
        foreach (var line in Client.recevedInfos) ((GMRow)feedback.AddItem(null)!).input!.SetSilently(line);
        feedback.scrollPosition = 0;
    }

    void ShowRoom()
    {
        var data = Client.curRecevedDataRoom;
        roomData.Active = data.Length > 0;
        roomTime.text = TextManager.GetText("GMLastRefresh") + Client.curRecevedDataInfoCustom;
        room.Clear();
        // Element 0 is the title "room", so pairs start at 1. A last name without a value gets no
        // row: of "room", "a", "1", "b" only a with 1 is shown.
        for (var i = 1; i + 1 < data.Length; i += 2)
        {
            var row = (GMRow)room.AddItem(null)!;
            row.label.text = data[i] + "::";
            row.input!.SetSilently(data[i + 1]);
        }
    }

    void ShowTable()
    {
        const float LeastWidth = 96;
        tableTitle.text = Client.curRecordName;
        table.Clear();
        cells.columns = Client.curRecordMaxCol;
        // With a width of 1000, paddings of 20 each, 5 columns and a spacing of 8, a cell gets 960
        // / 5 - 8 = 184. With 10 columns it would be 88 and is raised to 96. The client keeps the
        // column count at 1 or more, so the division holds.
        cells.cellSize.X = Math.Max(LeastWidth, (table.Node.Get<Rect>()!.width - cells.padding.X - cells.padding.Z) / cells.columns - cells.spacing.X);
        foreach (var cell in Client.curRecord) ((GMRow)table.AddItem(null)!).label.text = cell;
    }
}
