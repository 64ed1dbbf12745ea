using System.Globalization;

namespace Skarn.Client;

/// <summary>
/// One word of a command, as the name of its node says it: `&lt;type&gt;[meaning]:value`. Each part may be missing. Only what stands behind a colon
/// can be edited.
/// </summary>
public readonly record struct GMParameter(string name)
{
    public string type => getStringBySign(name, '<', '>') is not "" and var written ? written : "string";

    public string meaning => getStringBySign(name, '[', ']');

    public bool isEditable => name.Contains(':');

    public string value
    {
        get
        {
            foreach (var mark in ":]>")
                if (name.IndexOf(mark) is >= 0 and var place) return name[(place + 1)..];
            return name;
        }
    }

    /// <summary>The name with another value.</summary>
    public string Rename(string newValue) => name[..(name.IndexOf(':') + 1)] + newValue;

    /// <summary>All parts, also those that the name leaves out.</summary>
    public string label
    {
        get
        {
            var full = name.Contains('<') ? name : "<string>" + name;
            if (!full.Contains('[')) full = full.Replace(">", ">[]");
            return full.Contains(':') ? full : full.Replace("]", "]:");
        }
    }

    /// <summary>Fails when the value is not of its type.</summary>
    public VarData Read() => type switch
    {
        "int32" => int.Parse(value, CultureInfo.InvariantCulture),
        "int64" => long.Parse(value, CultureInfo.InvariantCulture),
        "double" => double.Parse(value, CultureInfo.InvariantCulture),
        "float" => float.Parse(value, CultureInfo.InvariantCulture),
        _ => value,
    };

    /// <summary>What stands between the marks, up to the first closing one.</summary>
    static string getStringBySign(string text, char open, char close)
    {
        var end = text.IndexOf(close);
        if (end >= 0) text = text[..end];
        return text[(text.IndexOf(open) is >= 0 and var start ? start + 1 : text.Length)..];
    }
}
