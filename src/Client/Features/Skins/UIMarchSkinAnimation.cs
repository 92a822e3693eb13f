namespace Crownmere;

/// <summary>Trees that pass by behind an army. Those that leave on one side come back on the other, as others.</summary>
public sealed class UIMarchSkinAnimation : XSmartBehaviour
{
    /// <summary>Of ten places, so many have trees.</summary>
    const int treeRandom = 3;

    /// <summary>A cell of the land, how many there are across and down, and the places for trees in each.</summary>
    const int width = 254, height = 128, Across = 4, Down = 3, Places = 2;

    readonly List<(Sprite Tree, Vector3 Place)> treeList = [];

    Vector3 m_moveDir;
    float m_speed;
    bool canMove;

    /// <summary>Starts anew, with other trees.</summary>
    public void Init()
    {
        if (treeList.Count == 0)
            for (var i = 0; i < Across * Down * Places; i++)
                Plant(new((i % (Across * Places) - (Across * Places - 1) / 2f) * width / Places,
                    (i / (Across * Places) - (Down - 1) / 2f + i % Places / (float)Places) * height, 0));
        foreach (var (tree, place) in treeList)
        {
            tree.gameObject.LocalPosition = place;
            Grow(tree);
        }
    }

    /// <param name="dir">Where the land goes.</param>
    /// <param name="speed">In a second.</param>
    public void StartMove(Vector3 dir, float speed)
    {
        if (treeList.Count == 0)
            Init();
        m_moveDir = dir.LengthSquared() > 1e-10f ? Vector3.Normalize(dir) : Vector3.Zero;
        m_speed = speed;
        canMove = true;
    }

    public void PauseMove() => canMove = false;

    public void ContinueMove() => canMove = true;

    public override void OnRenderFrameUpdate()
    {
        if (!canMove)
            return;
        foreach (var (tree, _) in treeList)
        {
            var place = tree.gameObject.LocalPosition + m_moveDir * m_speed * Time.Delta;
            var (x, y) = (Wrap(place.X, Across * width), Wrap(place.Y, Down * height));
            if (x != place.X || y != place.Y)
                Grow(tree);
            tree.gameObject.LocalPosition = new(x, y, 0);
        }
    }

    static float Wrap(float at, float room) => at < -room / 2 ? at + room : at > room / 2 ? at - room : at;

    void Plant(Vector3 place)
    {
        var go = GlobalManager.CreateEmptyObject(gameObject, "tree");
        var tree = go.AddComponent<Sprite>();
        (tree.Width, tree.Height) = (150, 106);
        treeList.Add((tree, place));
    }

    static void Grow(Sprite tree)
    {
        tree.gameObject.SetActive(GlobalManager.random.Next(10) < treeRandom);
        tree.SetSpriteName(SkinArt.Tree + GlobalManager.random.Next(SkinArt.Trees));
    }
}
