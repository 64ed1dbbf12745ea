namespace Skarn.Platform;

/// <summary>The keys that mean something to the platform or can hold a touch down; typed text arrives as characters.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Left, Right, Up, Down,
    Home, End,
    Space, Enter, Tab, Backspace, Delete, Escape,
    Shift, Control,
}
