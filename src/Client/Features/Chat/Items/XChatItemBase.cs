namespace Crownmere;

/// <summary>A line of the chat's list.</summary>
public abstract class XChatItemBase : XUIBehaviour
{
    protected JsonTree m_chatInfo { get; set; } = JsonTree.Empty;

    /// <summary>A text with the places in it marked.</summary>
    protected static string Dress(string content) => MapPlace.Mark(content);

    /// <param name="channel">Where it was said.</param>
    /// <param name="chatInfo">The line.</param>
    /// <param name="cb">Hears of taps that the line doesn't answer itself.</param>
    public abstract void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb);

    /// <summary>Tells anew how long ago it was said.</summary>
    public virtual void UpdateAge() => xLabel("time").SetText(GetTimeStr(m_chatInfo, Now));

    /// <summary>The line has grown or shrunk while it was in the list.</summary>
    public virtual void OnResized() => gameObject.GetComponentInParent<XBubbleList>()?.StackSoon();

    /// <summary>How long ago something was said.</summary>
    public static string GetTimeStr(JsonTree record, int now)
    {
        var seconds = now - (int)(record.GetInt64("time") / 1000);
        return seconds switch
        {
            < Span.Minute => Localization.Get("clan_function_36", Math.Max(0, seconds)),
            < Span.Hour => Localization.Get("clan_function_37", seconds / Span.Minute),
            < Span.Day => Localization.Get("clan_function_38", seconds / Span.Hour),
            _ => Localization.Get("clan_function_39", seconds / Span.Day),
        };
    }
}

/// <summary>The time between lines that lie apart.</summary>
public sealed class XChatItemTime : XChatItemBase
{
    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        m_chatInfo = chatInfo;
        UpdateAge();
    }
}
