/*
 * Collects the string values of a JSON asset together with their line and the member they fill.
 * Read sets the reader on the root object, then ReadObject and ReadValue call each other down the
 * tree, following the C# types alongside the JSON through WrittenMember. All of them move the same
 * reader, so each must leave it on the last token of what it read.
 */
using System.Text.Json;

namespace Skarn.ContentBuilder;

/// <summary>Finds the texts of a data asset. The game's own reader has accepted it, so whatever is odd is passed over here.</summary>
ref struct JsonTexts
{
    static readonly JsonReaderOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly string _path;
    readonly ReadOnlySpan<byte> _bytes;
    readonly List<WrittenText> _found = [];
    /// <summary>
    /// Must not be readonly: the reader is a mutable struct, and Read would then advance only a
    /// copy.
    /// </summary>
    Utf8JsonReader _json;

    JsonTexts(string path, ReadOnlySpan<byte> bytes)
    {
        _path = path;
        _bytes = bytes;
        _json = new(bytes, Options);
    }

    public static List<WrittenText> Read(string path, Type type, ReadOnlySpan<byte> bytes)
    {
        // Utf8JsonReader does not accept a byte order mark, so its three bytes are cut off.
        var texts = new JsonTexts(path, bytes.StartsWith("\uFEFF"u8) ? bytes[3..] : bytes);
        texts._json.Read();
        texts.ReadObject(type);
        return texts._found;
    }

    /// <summary>
    /// Expects the reader on the opening brace and leaves it on the closing one.
    /// </summary>
    void ReadObject(Type type)
    {
        while (_json.Read() && _json.TokenType == JsonTokenType.PropertyName)
        {
            var member = WrittenMember.Find(type, _json.GetString()!);
            _json.Read();
            // Skip passes over a whole object or list, whose inner names would otherwise be read
            // as members of this type.
            if (member is null) _json.Skip();
            else ReadValue(member);
        }
    }

    void ReadValue(WrittenMember member)
    {
        switch (_json.TokenType)
        {
            case JsonTokenType.StartObject:
                ReadObject(member.ItemType);
                break;
            case JsonTokenType.StartArray:
                while (_json.Read() && _json.TokenType != JsonTokenType.EndArray) ReadValue(member);
                break;
            case JsonTokenType.String when member.IsText:
                var line = 1 + _bytes[..(int)_json.TokenStartIndex].Count((byte)'\n');
                _found.Add(new(_path, line, member.Owner, member.Name, _json.GetString()!));
                break;
        }
    }
}
