namespace Skarn.Client;

public enum GameState { None, Update, Train, Login, Lobby, ReadyBattle, EnterBattle, InBattle }
