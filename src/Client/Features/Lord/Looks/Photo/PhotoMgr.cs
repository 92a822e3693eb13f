namespace Crownmere;

/// <summary>Lets the player choose one of his pictures.</summary>
public static class PhotoMgr
{
    /// <summary>Asks for a file and gives its bytes; null when nothing was chosen. The window sets it.</summary>
    public static Func<Task<byte[]?>>? Choose { get; set; }

    /// <param name="cb">Not called when there is no picture.</param>
    public static void OpenGallery(Action<Texture> cb)
    {
        if (Choose is null)
            UIMgr.instance.ShowMessage("photo_no_gallery");
        else
            GlobalManager.instance.StartRoutine(Wait(Choose(), cb));
    }

    static System.Collections.IEnumerator Wait(Task<byte[]?> choice, Action<Texture> cb)
    {
        while (!choice.IsCompleted)
            yield return null;
        if (choice.IsFaulted)
            UIMgr.instance.ShowMessage("photo_no_gallery");
        else if (choice.Result is not { } bytes)
            yield break;
        else if (Texture.Decode("photo", bytes) is { } picture)
            cb(picture);
        else
            UIMgr.instance.ShowMessage("photo_unreadable");
    }
}
