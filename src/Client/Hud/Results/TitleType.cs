namespace Skarn.Client;

/// <summary>What players are honoured for after a battle. The numbers from 0 on are those of their signs.</summary>
public enum TitleType
{
    Mvp = -1,
    killMax,
    propSocreMax,
    tripleKillTitle,
    quadraKillTitle,
    pentaKillTitle,
    godKillTitle,
    assistMax,
}
