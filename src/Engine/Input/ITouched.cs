namespace Crownmere.Engine;

/// <summary>What a component hears when its object is touched. Only the foremost object hears anything; nothing is passed on.</summary>
public interface ITouched
{
    /// <summary>Made to be clicked as fast as one can, so that each click counts, also one that pays.</summary>
    bool IsQuick => false;

    /// <summary>What a click here does can't be taken back, such as a purchase, so nobody shall hit it unseen.</summary>
    bool MustBeSeen => false;

    /// <summary>What a click gives away, or does. As soon as that reads or looks otherwise, it is another thing to click on.</summary>
    string Offer => "";

    void OnPress(bool down) { }

    void OnClick() { }

    void OnDoubleClick() { }

    void OnHover(bool over) { }

    /// <summary>The mouse has come to rest here, or moves on.</summary>
    void OnRest(bool rests) { }

    void OnDragStart() { }

    /// <summary>A move in design units, y up.</summary>
    void OnDrag(Vector2 delta) { }

    void OnDragEnd() { }

    /// <summary>Something that was dragged has been let go here.</summary>
    void OnDrop(GameObject dragged) { }

    void OnWheel(float delta) { }

    void OnSelect(bool selected) { }

    void OnKey(Key key) { }

    void OnText(string text) { }
}
