namespace Skarn.Server;

/// <summary>What the server's own players answer. Clients show lines as they come, so the language is that of the question.</summary>
static class ComputerTalk
{
    static readonly string[] English =
    [
        "Hey there! Ready for a round?",
        "I was just counting my sprinkles.",
        "Invite me to your team, I'm in!",
        "Mind the lava. I didn't, once.",
        "Sweet! Tell me more after the battle.",
        "ChatExpression_1",
        "ChatExpression_3",
    ];

    static readonly string[] Chinese =
    [
        "嗨！来一局吗？",
        "我正在数我的糖粒呢。",
        "组队叫上我，我随时都行！",
        "小心岩浆，我可吃过亏。",
        "真甜！打完再慢慢聊。",
        "ChatExpression_1",
        "ChatExpression_3",
    ];

    public static string Answer(string line)
    {
        var lines = line.Any(static letter => letter is >= '\u3400' and <= '\u9FFF') ? Chinese : English;
        return lines[Random.Shared.Next(lines.Length)];
    }
}
