namespace Skarn.Client;

/// <summary>What somebody is to the local player; in battles of two camps the number of his camp.</summary>
public enum ObjectType
{
    Unknown = -1,
    MainPlayer = 0,
    Friend = 1,
    Enemy = 2,
}
