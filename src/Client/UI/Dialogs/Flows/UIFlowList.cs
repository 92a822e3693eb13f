namespace Crownmere;

/// <summary>Blocks of notices that rise as one and then vanish, such as all that an upgrade changed.</summary>
public sealed partial class UIFlowList : UIFlowTip
{
    const float RiseShare = 0.6f, UsualHeight = 40, UsualSpace = 40;

    static readonly List<JsonTree> s_blocks = [];

    protected override List<JsonTree> Waiting => s_blocks;

    // A block takes the place of the one before. Over each other, neither could be read.
    public override void AddFlow(JsonTree msg)
    {
        Clear();
        m_flowTime = Positive(msg, "flow_time", FLOW_TIME);
        StartFlowList(msg);
    }

    void StartFlowList(JsonTree msg)
    {
        var block = CreateGoList(msg.GetSubJsonTreeList("ItemList"), msg.GetTree("list_cfg"));
        var up = new Vector3(0, msg.GetFloat("flow_height", UsualHeight), 0);
        var motion = new UITweenMonitor();
        m_flowList.Add(motion);
        motion.Start(block, Move("position", RiseShare * m_flowTime, block.LocalPosition + up), () =>
        {
            m_flowList.Remove(motion);
            block.Discard();
            if (m_flowList.Count == 0)
                (msg["cb"] as StdCallbackFunc)?.Invoke();
            CloseIfDone();
        });
    }

    /// <summary>Builds the rows of a block upwards from the first, and centres the block.</summary>
    GameObject CreateGoList(List<JsonTree> rows, JsonTree cfg)
    {
        var block = new GameObject("go_list", gameObject) { Layer = gameObject.Layer };
        var (space, y) = (cfg.GetFloat("sapce", UsualSpace), cfg.GetFloat("pos_y")); // sic
        foreach (var row in rows)
        {
            if (CreateWidget(block, row) is not { } notice)
                continue;
            notice.LocalPosition = new(0, y, 0);
            y += space;
        }
        block.LocalPosition = new(0, -y / 2, 0);
        return block;
    }
}
