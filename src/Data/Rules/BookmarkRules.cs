namespace Crownmere;

/// <summary>What client and server both name of bookmarks on the map.</summary>
public static class BookmarkRules
{
    /// <summary>How many pictures there are for those that all allies or the whole kingdom see.</summary>
    public const int Images = 10;

    /// <summary>Lords with a title up to this one may mark places for their kingdom.</summary>
    public const int LowestTitle = 10;
}
