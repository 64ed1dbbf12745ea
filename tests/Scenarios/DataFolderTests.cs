using Skarn.Client;
using Skarn.Game;
using Skarn.Server;

namespace Skarn.Scenarios;

public sealed class DataFolderTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_folder_belongs_to_one_game_at_a_time()
    {
        using (DataFolder.Take(_folder)) Assert.Contains("running already", Assert.Throws<StartFault>(() => DataFolder.Take(_folder)).Message);
        DataFolder.Take(_folder).Dispose();
    }

    [Fact]
    public void A_place_where_nothing_can_be_kept_is_named()
    {
        var file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "");
        Assert.Contains(file, Assert.Throws<StartFault>(() => DataFolder.Take(file)).Message);
    }

    [Fact]
    public void Damaged_accounts_are_not_taken_for_a_full_disk()
    {
        var file = Path.Combine(_folder, "accounts.db");
        File.WriteAllText(file, new string('x', 5000));
        Assert.Contains($"{file} cannot be opened", Assert.Throws<StartFault>(() => new LocalServer(_folder, lendsHeroes: false, showsGuides: false)).Message);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("""{ "static_aes_key": "12", "sAesKey": "", "sAesIV": "", "s_strVerifyKey": "" }""")]
    public void Damaged_keys_are_told_and_not_replaced(string content)
    {
        var file = Path.Combine(_folder, "keys.json");
        Assert.Equal(Keys.Load(file), Keys.Load(file));
        File.WriteAllText(file, content);
        var fault = StartFault.ServerKeys(file);
        Assert.Same(fault, Assert.Throws<StartFault>(() => DataFolder.LoadKeys(file, fault)));
        Assert.Equal(content, File.ReadAllText(file));
    }
}
