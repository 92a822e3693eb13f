using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Has texts of other players translated, and fetches the notices that a mark such as "[tid=42]" stands for.</summary>
public sealed partial class TranslateMgr
{
    readonly Dictionary<string, string> _originalTextCache = [];

    public static TranslateMgr Instance { get; } = new();

    /// <summary>The id in the first mark of a text; "" when there is none.</summary>
    public static string ExtractTid(string? input) => Mark().Match(input ?? "").Groups[1].Value;

    public static string? RemoveTid(string? input) => string.IsNullOrEmpty(input) ? input : Mark().Replace(input, "");

    public void Translate(string content, XCallbackFunc cb) =>
        Ask("ClientAction2.translateG",
            JsonTree.Create("content", content, "tolang", LocalizationMgr.languageShortCode, "msgId", "0"), cb.Invoke);

    /// <summary>Translates a text, or fetches the notice that it stands for.</summary>
    public void AutoTranslate(string content, XCallbackFunc cb)
    {
        if (ExtractTid(content) is { Length: > 0 } id)
            NoticeText(id, cb);
        else
            Translate(content, cb);
    }

    public void NoticeText(string key, XCallbackFunc cb)
    {
        if (_originalTextCache.TryGetValue(key, out var known))
        {
            cb(JsonTree.Create("content", known));
            return;
        }
        Ask("ClientAction2.noticeText", JsonTree.Create("key", key), data =>
        {
            if (data.GetString("content") is { Length: > 0 } text)
                _originalTextCache[key] = text;
            cb(data);
        });
    }

    /// <summary>Fetches several notices; the callback gets a tree of texts by their ids.</summary>
    public void NoticeText(XCallbackFunc cb, List<string>? tids)
    {
        if (tids is not { Count: > 0 })
            return;
        var missing = new JsonTree();
        foreach (var id in tids)
            if (!_originalTextCache.ContainsKey(id))
                missing[$"{missing.Count}"] = id;
        if (missing.IsEmpty())
        {
            cb(GetOriginalTexts(tids));
            return;
        }
        Ask("ClientAction2.noticeText", new() { ["key_json"] = missing }, data =>
        {
            var texts = data.GetTree("content_list");
            foreach (var id in texts.GetKeysArray())
                _originalTextCache[id] = texts.ToJsonString(id);
            cb(GetOriginalTexts(tids));
        });
    }

    /// <summary>The notices that are there already, by their ids.</summary>
    public JsonTree GetOriginalTexts(List<string>? tids)
    {
        var texts = new JsonTree();
        foreach (var id in tids ?? [])
            if (_originalTextCache.TryGetValue(id, out var text))
                texts[id] = text;
        return texts;
    }

    [GeneratedRegex(@"\[tid=([^\]]+)\]")]
    private static partial Regex Mark();
}
