namespace Skarn.Sim;

/// <summary>What a state reacts to. Behind each event stand its values.</summary>
public enum AiStateEvent
{
    entry = 0,      // the state that was left
    leave = 1,      // the state that follows
    update = 2,
    apear = 3,      // an item
    stop = 4,
    collide = 5,    // the object in the way
    moved = 6,
    beDamage = 7,   // who did it, damage
}
