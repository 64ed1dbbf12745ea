// Goes away with the last NotImplementedException of the engine.
[assembly: System.Diagnostics.CodeAnalysis.SuppressMessage("CodeQuality", "IDE0051", Justification = "Parts that call these are under construction.")]
