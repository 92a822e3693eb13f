namespace Crownmere;

/// <summary>The places where emoji are chosen or shown.</summary>
public enum XBQ_VIEW { None, ChatUI, ReadPersonEmailUI, UIMainUI, StrongestUnionDiplomaticMessageUI }

/// <summary>An emoji. Where it is a button, it tells the screen that was meant which one was chosen.</summary>
public sealed class XBiaoQing : XUIBehaviour
{
    XBQ_VIEW m_bq_form;

    public string bqId { get; private set; } = "";

    public override void OnStart()
    {
        if (gameObject.GetComponent<Button>() is not null)
            gameObject.SetListener(_ => Choose());
    }

    public void SetID(string id, XBQ_VIEW view)
    {
        (bqId, m_bq_form) = (id, view);
        gameObject.GetComponentInChildren<Sprite>(inactiveToo: true)!.SpriteName = "e" + id;
    }

    void Choose()
    {
        PlayerEvents.FireEvent("Send_BiaoQing", JsonTree.Create("bqId", $"{{e{bqId}}}", "bq_form", (int)m_bq_form));
        Chat.UseBiaoQing(bqId);
    }
}
