namespace Skarn.Client;

/// <summary>One parameter of a web request. Signed ones cannot be changed on their way.</summary>
public readonly record struct UrlPara(string key, object? value, bool sign = true);
