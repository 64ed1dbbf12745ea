using System.Numerics;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>The heroes as players try them.</summary>
public sealed class TrialTests : IDisposable
{
    readonly TestClient _client = new();

    public TrialTests()
    {
        _client.AddBuilt("training");
        new Node("managers").Add<EnemyManager>();
    }

    public void Dispose() => _client.Dispose();

    Node Add(string template, Vector3 place)
    {
        var load = AssetBundleManager.LoadAssetAsync("training", template, typeof(Template));
        _client.StepUntil(() => load.IsDone);
        return load.GetAsset<Template>()!.Clone(place, Quaternion.Identity);
    }

    [Theory]
    [InlineData("crumb")]
    [InlineData("custard")]
    [InlineData("fizz")]
    [InlineData("mochi")]
    [InlineData("pepper")]
    [InlineData("plum")]
    [InlineData("pretzel")]
    [InlineData("puff")]
    [InlineData("sorbet")]
    [InlineData("zest")]
    public void Each_skill_hurts_foes_ahead_or_helps_its_hero(string name)
    {
        var hero = Add(name, default).GetBelow<PlayerController>()!;
        Assert.Equal(["skillAttack", "skill1", "skill2", "skillBig"], hero.skills.Select(skill => skill.id));
        foreach (var skill in hero.skills)
        {
            hero.Node.Position = default;
            hero.SetSp(90);
            PlayerController[] foes = [.. new[] { 150, -150 }.Select(z => Add("foe", new(0, 0, z)).Get<PlayerController>()!)];
            foreach (var foe in foes) foe.maxHealth = foe.currentHealth = 10_000;
            _client.Step();

            hero.OnAim(Vector3.UnitZ);
            hero.OnStartAim(true);
            hero.OnSkillBegin(skill.id);
            hero.OnStartAim(false);
            _client.Step(1);

            var isHurt = foes.Any(foe => foe.currentHealth < foe.maxHealth);
            Assert.True(isHurt || hero.GetBuffer("boost") is { active: true }, $"{skill.id} does nothing");
            Assert.True(hero.GetVisual("body")!.ActiveInTree, $"{skill.id} hides the hero from his own player");
            Assert.True(skill.isCooldown || skill.cooldown <= 1, skill.id);
            foreach (var foe in foes) foe.Node.Destroy();
            _client.Step(10);
        }
    }
}
