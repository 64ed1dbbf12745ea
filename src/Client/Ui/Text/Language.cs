namespace Skarn.Client;

public enum LanguageType { ChineseSimplified, ChineseTraditional, English, Count }

public static class Language
{
    /// <summary>The name of a <see cref="LanguageType"/>. A stored setting "Language" goes before the device's own language.</summary>
    public static string currentLanguage => SettingsStore.Current.Has("Language") ? SettingsStore.Current.GetText("Language") : DeviceLanguage.ToString();

    static LanguageType DeviceLanguage => DeviceFigures.Read().Language switch
    {
        "CHT" => LanguageType.ChineseTraditional,
        "ENU" => LanguageType.English,
        _ => LanguageType.ChineseSimplified,
    };
}
