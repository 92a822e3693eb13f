using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the activities of the days.</summary>
sealed class DailyArt : IRecipes
{
    static readonly EventPicture[] s_scenes =
    [
        new("image_richanghuodong", Land.Grass, Palette.Glow, [B.Castle, B.Windmill, B.House, B.Cottage, B.Tent]),
        new("image_richanghuodong_1", Land.Grass, Palette.Crimson, [B.Castle, B.Watchtower, B.WarHall, B.Barracks, B.Gate]),
        new("image_richanghuodong_2", Land.Grass, Palette.Glow, [B.Farm, B.Warehouse, B.Windmill, B.Sawmill, B.Quarry]),
        new("image_richanghuodong_3", Land.Desert, Palette.Amber, [B.DrillYard, B.Stables, B.ArcheryRange, B.Tent, B.Barracks]),
        new("image_richanghuodong_4", Land.Grass, Palette.Tile, [B.Tavern, B.House, B.Embassy, B.Cottage, B.Manor]),
        new("image_richanghuodong_5", Land.Forest, Palette.Leaf, [B.DragonLair, B.Tent, B.Watchtower, B.Cottage, B.Tent]),
        new("image_richanghuodong_6", Land.Grass, Palette.Sky, [B.House, B.Cottage, B.Tavern, B.Church, B.House]),
        new("image_richanghuodong_7", Land.Grass, Palette.Tile, [B.RoseGarden, B.Manor, B.House, B.Cottage, B.Church]),
        new("image_richanghuodong_8", Land.Snow, Palette.Tile, [B.Manor, B.RoseGarden, B.Church, B.House, B.Cottage]),
        new("image_richanghuodong_9", Land.Snow, Palette.Sky, [B.StarTower, B.Institute, B.Sawmill, B.Forge, B.House]),
        new("image_duihuanshangdian", Land.Desert, Palette.Glow, [B.Treasury, B.Warehouse, B.WarCart, B.Tent, B.House]),
    ];

    static readonly string[] s_tabs =
    [
        "zhanlizhishang", "ziyuanbaozhang", "qianjunwanma", "chumoweidao", "chuyouxunfang", "aiqingzhiyue", "zhengfenduomiao",
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(s_scenes);
        foreach (var tab in s_tabs)
            book.AddLater("button_" + tab, () => SpriteBook.Find("btn_" + tab)!);
        book.AddLater("AC", static () => SpriteBook.Find("item_Coin_Gold_Leaf@Leaf")!);
    }
}
