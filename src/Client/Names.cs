// Foundation has an integer Rect of its own; in the client the word means the place of a UI element.
#pragma warning disable IDE0005 // Not every build of the client uses it yet.
global using Rect = Skarn.Platform.Rect;
