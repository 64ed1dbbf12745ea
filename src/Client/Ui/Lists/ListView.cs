using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// A scrolling list of rows, each known by a key of its owner's. Rows out of sight cost next to nothing, so thousands are no
/// burden: put a column or grid and a size fitter beside the content, and a clip area on the viewport.
/// </summary>
public class ListView : ScrollView
{
    /// <summary>Until the rows of this frame have found their places.</summary>
    const float ScrollDelay = 0.2f;
    const float LeastScroll = 0.01f;

    readonly List<ListViewItem> newViewItemList = [];
    ListViewItem? mCurrentSelected;
    Routine? mRefreshScrollPositionCoroutine, mRefreshViewItemHeightCoroutine;

    /// <summary>After the row has become the selected one.</summary>
    public EventList<ListViewItem> onItemClick = new();
    public EventList<(ListViewItem? Old, ListViewItem? New)> onItemSelected = new();
    public EventList<(ListViewItem Item, bool Checked)> onItemCheckChanged = new();
    /// <summary>The list was moved by other things than <see cref="scrollPosition"/>. Carries the new position.</summary>
    public EventList<float> onScrolled = new();

    /// <summary>The usual row. One that stands in the window itself is hidden.</summary>
    public ListViewItem? listViewItemPrefab;
    /// <summary>What selection does to a row's background.</summary>
    public bool changeSprite, changeColor;
    public Sprite? unselectSprite, selectSprite;
    public Color unselectColor = Color.White, selectColor = Color.White;
    /// <summary>A text key that the owner keeps here.</summary>
    public string counterStringKey = "";
    /// <summary>Whether new rows get the height that they ask for.</summary>
    public bool needRefresItemHeight;

    /// <summary>In the order in which they were added. For reading: the list changes it.</summary>
    [JsonIgnore]
    public List<ListViewItem> viewItemList { get; } = [];

    /// <summary>1 at the top, 0 at the bottom: where the list is or will soon be.</summary>
    public float targetScrollPosition { get; private set; } = 1;

    protected override void OnCreated()
    {
        // One from a bundle serves others too.
        if (listViewItemPrefab && listViewItemPrefab.Node.Parent != null) listViewItemPrefab.Node.Active = false;
        onScrolled.Raise(Node.Position.Y);
        onChanged += OnScrollChanged;
    }

    protected override void OnEnabled()
    {
        if (newViewItemList.Count > 0) FitNewItems();
    }

    void OnScrollChanged(Vector2 position)
    {
        if (MathF.Abs(position.Y - targetScrollPosition) <= LeastScroll) return;
        targetScrollPosition = position.Y;
        onScrolled.Raise(position.Y);
    }

    // ---- rows

    /// <summary>A new last row, made from the given template or the usual one. None when there is neither.</summary>
    public ListViewItem? AddItem(object? key, ListViewItem? template = null)
    {
        if (!template) template = listViewItemPrefab;
        if (!template) return null;
        var item = template.Node.Clone(content ? content.Node : template.Node.Parent).Get<ListViewItem>()!;
        item.Node.Active = true;
        item.key = key;
        item.onClick += () =>
        {
            currentSelected = item;
            onItemClick.Raise(item);
        };
        if (item.ShowCheckBox) item.onCheckChanged += isChecked => onItemCheckChanged.Raise((item, isChecked));
        viewItemList.Add(item);
        if (needRefresItemHeight)
        {
            newViewItemList.Add(item);
            FitNewItems();
        }
        return item;
    }

    /// <summary>Gives a row another place among the others.</summary>
    public void MoveItem(ListViewItem item, int index)
    {
        viewItemList.Remove(item);
        item.Node.MoveToLast();
        // Rows that were removed in this frame still stand between the others.
        if (index < viewItemList.Count) item.Node.SiblingIndex = viewItemList[index].Node.SiblingIndex;
        viewItemList.Insert(index, item);
    }

    void FitNewItems()
    {
        if (mRefreshViewItemHeightCoroutine is null or { IsDone: true }) mRefreshViewItemHeightCoroutine = StartRoutine(RefreshViewItemHeight());
    }

    /// <summary>The first one with this key.</summary>
    public ListViewItem? GetItem(object key)
    {
        foreach (var item in viewItemList)
            if (item.key != null && item.key.Equals(key)) return item;
        return null;
    }

    public void RemoveItem(object key) => RemoveItem(GetItem(key));

    public bool RemoveItem(ListViewItem? item)
    {
        if (!item) return false;
        item.Node.Destroy();
        viewItemList.Remove(item);
        newViewItemList.Remove(item);
        return true;
    }

    public void RemoveItemByIndex(int index)
    {
        if (index >= 0 && index < viewItemList.Count) RemoveItem(viewItemList[index]);
    }

    public void Clear()
    {
        foreach (var item in viewItemList) item.Node.Destroy();
        mRefreshViewItemHeightCoroutine?.Stop();
        mRefreshScrollPositionCoroutine?.Stop();
        viewItemList.Clear();
        newViewItemList.Clear();
        scrollPosition = 1;
    }

    /// <summary>Lets new rows have the height that they ask for, once the first layout has given them their width.</summary>
    Steps RefreshViewItemHeight()
    {
        yield return null;
        while (newViewItemList.Count > 0)
        {
            foreach (var item in newViewItemList)
            {
                var rect = item.Node.GetOrAdd<Rect>();
                // The frame's layout passes over rows out of sight.
                Layout.Refresh(rect);
                rect.height = item.GetHeight();
            }
            newViewItemList.Clear();
            yield return null;
        }
    }

    // ---- selection

    [JsonIgnore]
    public ListViewItem? currentSelected
    {
        get => mCurrentSelected ? mCurrentSelected : null;
        set
        {
            var old = currentSelected;
            if (value == old) return;
            ShowSelection(old, unselectSprite, unselectColor);
            mCurrentSelected = value;
            ShowSelection(value, selectSprite, selectColor);
            onItemSelected.Raise((old, value));
        }
    }

    void ShowSelection(ListViewItem? item, Sprite? sprite, Color color)
    {
        if (!item || !item.backgroundImage) return;
        if (changeSprite) item.backgroundImage.sprite = sprite;
        if (changeColor) item.backgroundImage.color = color;
    }

    // ---- scrolling

    /// <summary>1 at the top, 0 at the bottom. A new one is taken up a moment later, when added rows have their places.</summary>
    [JsonIgnore]
    public float scrollPosition
    {
        get => targetScrollPosition;
        set
        {
            // At the bottom new rows move the end away: it is looked for again each time.
            if (value != 0 && value == targetScrollPosition) return;
            targetScrollPosition = value;
            mRefreshScrollPositionCoroutine?.Stop();
            if (Node.ActiveInTree) mRefreshScrollPositionCoroutine = StartRoutine(RefreshScrollPosition(value));
        }
    }

    Steps RefreshScrollPosition(float position)
    {
        yield return null;
        yield return null;
        yield return Wait.Seconds(ScrollDelay);
        if (mRefreshViewItemHeightCoroutine is { IsDone: false }) yield return null;
        Layout.Run();
        verticalPosition = position;
        Layout.Run();
    }

    /// <summary>Scrolls until this piece of a row is in the middle, as far as the ends allow.</summary>
    public void CenterOnItem(Rect? target)
    {
        if (!target || !content) return;
        var own = Node.GetOrAdd<Rect>();
        var way = GetWorldPointInWidget(own, GetWidgetWorldPoint(View)) - GetWorldPointInWidget(own, GetWidgetWorldPoint(target));
        var hidden = content.size - View.size;
        if (hidden == default) return;
        var present = normalizedPosition;
        // A direction in which nothing is hidden goes to its beginning.
        var offset = new Vector2(hidden.X == 0 ? present.X : way.X / hidden.X, hidden.Y == 0 ? present.Y : way.Y / hidden.Y);
        normalizedPosition = Vector2.Clamp(present - offset, Vector2.Zero, Vector2.One);
    }

    /// <summary>Where the middle of a rectangle is in the world.</summary>
    public Vector3 GetWidgetWorldPoint(Rect target) => target.ToWorld(target.area.Center);

    public Vector3 GetWorldPointInWidget(Rect target, Vector3 point) => target.Node.ToLocal(point);
}
