using Skarn.Client;

namespace Skarn.Stage;

/// <summary>Cards, pages, lists that follow a view model, and a timeline that writes into one.</summary>
sealed class CardsPage : Component
{
    static readonly string[] Heroes = ["mochi", "crumb", "fizz", "plum", "pepper", "puff", "cocoa", "panda", "ruby"];

    public required StageScene Stage { get; init; }

    protected override void OnCreated()
    {
        var pages = Node.GetBelow<PageContainer>()!;
        Node.Find("addPage")!.Get<Button>()!.onClick += () => pages.currentPage = pages.AddPage(null, $"Page {pages.pages.Count + 1}");
        Node.Find("removePage")!.Get<Button>()!.onClick += () => pages.RemovePage(pages.pages.Count - 1);

        ShowHeroes(Node.Find("freePage")!, Heroes[..3]);
        ShowHeroes(Node.Find("ownPage")!, Heroes);
        new TaskModel(Stage).BindDataToGameObject(Node.Find("tasks")!);
        new PrizeModel().BindDataToGameObject(Node.Find("prize")!);
    }

    void ShowHeroes(Node page, string[] heroes)
    {
        var cards = page.Add(new CardList { template = page.Find("card")!.Add<HeroCard>() });
        var datas = Array.ConvertAll(heroes, hero => new HeroData { Name = char.ToUpperInvariant(hero[0]) + hero[1..], Portrait = Stage.Take<Sprite>($"models/heroes:{hero}-portrait") });
        foreach (var data in datas) data.onClick += Choose;
        cards.Refresh(datas);

        void Choose(BaseCardData chosen)
        {
            foreach (var data in datas)
            {
                data.selected = data == chosen;
                data.SetDirt();
            }
        }
    }

    sealed class HeroData : BaseCardData
    {
        public required string Name { get; init; }
        public required Sprite Portrait { get; init; }
    }

    sealed class HeroCard : LinkDataCard<HeroData>
    {
        protected override void Bind()
        {
            Node.Find("Picture")!.Get<Image>()!.sprite = data!.Portrait;
            Node.Find("text")!.Get<Label>()!.text = data.Name;
            Refresh();
        }

        protected override void UnBind() { }

        protected override void Refresh() => Node.Find("Ring")!.Active = Node.Find("Check")!.Active = data!.selected;
    }

    /// <summary>Answers whatever was written into it, and tells of each change.</summary>
    class Model : BindableDataProvider
    {
        public Dictionary<string, object?> Values { get; init; } = [];

        public override bool GetBool(string key) => Values.GetValueOrDefault(key) is true;
        public override int GetInt(string key) => Values.GetValueOrDefault(key) as int? ?? 0;
        public override string GetString(string key) => $"{Values.GetValueOrDefault(key)}";
        public override Sprite? GetSprite(string key) => Values.GetValueOrDefault(key) as Sprite;
        public override BindAction? GetAction(string key) => Values.GetValueOrDefault(key) as BindAction;
        public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => Values.GetValueOrDefault(key) as IEnumerable<IBindableDataProvider>;
        public override void SetBool(string key, bool value) => Set(key, value);
        public override void SetInt(string key, int value) => Set(key, value);

        protected void Set(string key, object? value)
        {
            Values[key] = value;
            SetChanged(key);
        }
    }

    sealed class TaskModel : Model
    {
        static readonly (string Icon, string Text, int Max, int Prize)[] Tasks =
        [
            ("burst", "Knock out 20 heroes", 20, 6),
            ("cupcake", "Eat 15 snacks in battle", 15, 4),
            ("crown", "Be among the best three", 5, 15),
            ("sweet", "Collect 500 sugar points", 500, 20),
        ];

        readonly StageScene _stage;
        int _day;

        public TaskModel(StageScene stage)
        {
            _stage = stage;
            Values["NextDay"] = (BindAction)(_ => ShowDay());
            ShowDay();
        }

        /// <summary>Each day more is done, and one task less is left.</summary>
        void ShowDay()
        {
            var tasks = Tasks[(_day % Tasks.Length)..].Select(MakeTask).ToList();
            _day++;
            Set("Tasks", tasks);
            Set("Best", tasks.OrderByDescending(static task => task.GetInt("Prize")));
        }

        Model MakeTask((string Icon, string Text, int Max, int Prize) task, int place)
        {
            var value = Math.Min(task.Max, task.Max * (_day + place + 1) / 4);
            return new()
            {
                Values =
                {
                    ["State"] = value < task.Max ? "open" : "done",
                    ["Icon"] = _stage.Take<Sprite>($"models/icons:{task.Icon}-icon"),
                    ["Text"] = task.Text,
                    ["Value"] = value,
                    ["Max"] = task.Max,
                    ["Progress"] = $"{value}/{task.Max}",
                    ["Prize"] = task.Prize,
                },
            };
        }
    }

    sealed class PrizeModel : Model
    {
        public PrizeModel() => Values = new() { ["Before"] = 120, ["Experience"] = 120, ["Full"] = 500, ["Open"] = (BindAction)(_ => SetChanged("Play")) };
    }
}
