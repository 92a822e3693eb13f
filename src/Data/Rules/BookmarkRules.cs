namespace Crownmere;

/// <summary>The kinds of bookmarks: a lord's own, and the flags that his alliance or his kingdom sees.</summary>
public enum enBookmark { None = -1, ALL, Fave, Friend, Enemy, Union, Kingdom }

/// <summary>What client and server both name of bookmarks on the map.</summary>
public static class BookmarkRules
{
    /// <summary>How many pictures there are for those that all allies or the whole kingdom see.</summary>
    public const int Images = 10;

    /// <summary>Lords with a title up to this one may mark places for their kingdom.</summary>
    public const int LowestTitle = 10;
}
