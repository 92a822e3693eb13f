namespace Crownmere;

/// <summary>The skills of beasts, "skill_M1_1"; those of heroes stand in the table of pictures.</summary>
sealed class SkillArt : IRecipes
{
    public void Add(SpriteBook.Writer book) =>
        book.AddPattern("skill_M\\d+_\\d", static _ => SpriteBook.Find("item_Coin_Stone_Paw@Blood"));
}
