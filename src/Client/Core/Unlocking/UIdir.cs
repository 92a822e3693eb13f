namespace Crownmere;

/// <summary>Where on the main screen a feature's button stands.</summary>
public enum UIdir
{
    UP = 1,
    BOTTOM = 2,
    LEFT = 3,
    RIGHT = 4,
    RIGHT_TOP = 5,
    RIGHT_BOTTOM = 8,
    LEFT_BOTTOM2 = 9,
    RIGHT_BOTTOM2 = 10,
}
