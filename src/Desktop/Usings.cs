// Both libraries have these names; here they mean ours.
global using Color = Skarn.Platform.Color;
global using Mesh = Skarn.Platform.Mesh;
global using Screen = Skarn.Platform.Screen;
global using Shader = Skarn.Platform.Shader;
