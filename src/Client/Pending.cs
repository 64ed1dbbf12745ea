namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public static class UtilFunc
{
    public static bool HasHero(int number) => false;
    public static bool HasSkin(int number, int skinNumber) => false;
    public static bool testRecordFlag(string rec, int id) => false;
    public static System.Numerics.Vector3 ToVector3(Point3 point) => new(point.x, point.y, point.z);
    public static string ClearColorStr(string text) => text;
}

public enum GameState { None, Update, Train, Login, Lobby, ReadyBattle, EnterBattle, InBattle }

public sealed class GameManager : SingletonDontDestroy<GameManager>
{
    public GameState curState { get; private set; }
    public event Action<GameState, GameState>? OnGameStateChanged;

    public void ChangeState(GameState state)
    {
        var old = curState;
        curState = state;
        OnGameStateChanged?.Invoke(old, state);
    }
}

public sealed class UIAudioOnClick : Component
{
    public string key = "";
}
