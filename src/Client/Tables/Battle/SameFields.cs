using System.Reflection;

namespace Skarn.Client;

/// <summary>
/// The simulation's records repeat most fields of the authored tables. What both call alike goes over by itself, so that nobody can
/// forget to copy a new field.
/// </summary>
static class SameFields
{
    /// <summary>Fills the fields that both have under one name and with one type. The others are up to the caller.</summary>
    public static T AddTo<T>(T record, object authored) where T : class
    {
        foreach (var field in record.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (authored.GetType().GetField(field.Name) is { } source && source.FieldType == field.FieldType) field.SetValue(record, source.GetValue(authored));
        }
        return record;
    }
}
