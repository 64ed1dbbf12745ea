using System.Xml.Linq;

namespace Skarn.Client;

/// <summary>What an id of the table brings.</summary>
public sealed record DropInfo(string id, DropUnit dropUnit);

/// <summary>
/// What rewards bring, from a file "drop.xml": for each &lt;drop id="…" dropType="…"&gt; an item, or a group of &lt;item dropType="…"&gt; that may be groups again.
/// </summary>
public sealed class DropInfoDatabase : Singleton<DropInfoDatabase>
{
    Dictionary<string, DropInfo>? dropInfos;

    /// <summary>False, with the reason in the log, when it cannot be read to its end. What stands before the fault counts.</summary>
    public bool LoadFromFile(string config_path)
    {
        dropInfos = [];
        var path = config_path + "/drop.xml";
        Logger.Debug("LoadFromFile " + path);
        try
        {
            foreach (var element in XDocument.Load(path).Root!.Elements("drop"))
            {
                var id = (string?)element.Attribute("id") ?? throw new FormatException("a drop has no id");
                if (dropInfos.ContainsKey(id))
                {
                    Logger.Error("DropInfoManager.LoadFromXmlFile, exist same dropId, " + id);
                    return false;
                }
                dropInfos[id] = new(id, DropUnit.Read(element));
            }
            return true;
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return false;
        }
    }

    /// <summary>None for an unknown id, and before anything was loaded.</summary>
    public DropInfo? GetDropInfo(string id)
    {
        if (dropInfos == null) return null;
        if (dropInfos.TryGetValue(id, out var info)) return info;
        Logger.Error($"掉落配置中没有找到编号为: {id} 的奖励");
        return null;
    }
}
