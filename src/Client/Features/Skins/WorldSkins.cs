namespace Crownmere;

/// <summary>Skins of the player's castle, which is shown in them.</summary>
sealed class CastleSkin(GameObject root) : BaseWorldSkin(root, SkinKind.Castle)
{
    protected override string TitleKey => "build_name_B1";

    protected override void ShowPreview() => SkinStage.ShowCastle(Root, m_selectId, sign: null);
}

/// <summary>Signs beside what the player's signature says, shown above his castle.</summary>
sealed class SignSkin(GameObject root) : BaseWorldSkin(root, SkinKind.Sign)
{
    protected override string TitleKey => "personal_signature";

    protected override void ShowPreview() =>
        SkinStage.ShowCastle(Root, MarchSkinController.defaultCateId, MarchSkinController.GetSkinIcon(ItemType, m_selectId));
}

/// <summary>Skins of the player's armies. One marches through the land, and fights now and then.</summary>
sealed class MarchSkin(GameObject root) : BaseWorldSkin(root, SkinKind.March)
{
    readonly MarchPlay m_play = new(root);

    protected override string TitleKey => "Marsch_effekte1";

    public override void UpdateUI(JsonTree data, bool resetSelect, string select)
    {
        base.UpdateUI(data, resetSelect, select);
        m_play.Begin(m_selectId);
    }

    public override void OnUpdate() => m_play.OnUpdate();

    protected override void ShowPreview() => m_play.Show(m_selectId);
}

/// <summary>Shows castles in their skins, for all who offer some.</summary>
static class SkinStage
{
    /// <param name="root">Holds the castle, its light, and the plates with the lord's name and words.</param>
    /// <param name="skin">The castle's skin.</param>
    /// <param name="sign">The sign beside the lord's words; without one he says nothing.</param>
    public static void ShowCastle(GameObject root, int skin, string? sign)
    {
        var usual = WorldController.GetCastleTileID(City.castleLevel) + MapRelations.Own;
        CastlePicture.Dress(root.GetWidget<Sprite>("CastleIcon"), root.GetWidget<Sprite>("castleFx"),
            skin == 0 ? "" : $"{skin}", usual, isLit: true);
        root.GetWidget<Label>("CastleLv").SetText(BuildingStars.Sign(City.castleLevel));
        root.GetWidget<Label>("CastleName")
            .SetText(XPlayerName.WithTag(Player.GetString("group.g_s_name"), Player.GetString("lord.name", Lord.name)));
        root.GetElement("SignInfo").SetActive(sign is not null);
        root.GetWidget<Sprite>("SignIcon").SetSpriteName(sign ?? "");
    }
}

/// <summary>An army that marches for three seconds and fights for three.</summary>
sealed class MarchPlay(GameObject root)
{
    const float Turn = 3;

    /// <summary>The pictures of the army that goes to the right and towards the viewer.</summary>
    const int FirstStep = 18;

    readonly ArrowTrail m_way = root.GetWidget<ArrowTrail>("way");
    int m_skin;
    float timer;
    bool m_isFighting;

    UIMarchSkinAnimation? Land => Elements.Find<UIMarchSkinAnimation>(root, "treeRoot");

    public void Begin(int skin)
    {
        Land?.StartMove(new(-2, 1, 0), 46);
        m_way.Texture = ResourceManager.LoadTexture("texture/army_line_3");
        m_way.gameObject.LocalAngles = new(0, 0, -MathF.Atan2(1, 2) * 180 / MathF.PI);
        Turned(isFighting: false);
        Show(skin);
    }

    /// <summary>Another skin goes on with what the army does now.</summary>
    public void Show(int skin)
    {
        m_skin = skin;
        var sheet = MarchArt.Sheet(skin == 0 ? "" : $"{skin}");
        var army = root.GetWidget<UIArmyLineAnimation>("army");
        if (m_isFighting)
            army.PlayNormal(sheet, MarchArt.FightSteps, MarchArt.FirstFight);
        else
            army.PlayNormal(sheet, MarchArt.Steps, FirstStep);
    }

    public void OnUpdate()
    {
        timer -= Time.Delta;
        // Who fights stands still, and his way with him.
        if (m_isFighting)
            m_way.Before += ArrowTrail.Speed * Time.Delta;
        if (timer > 0)
            return;
        Turned(!m_isFighting);
        Show(m_skin);
    }

    void Turned(bool isFighting)
    {
        (m_isFighting, timer) = (isFighting, Turn);
        if (isFighting)
            Land?.PauseMove();
        else
            Land?.ContinueMove();
    }
}
