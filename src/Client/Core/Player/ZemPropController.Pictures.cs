using System.Collections;

namespace Crownmere;

/// <remarks>Players' own pictures.</remarks>
public sealed partial class ZemPropController
{
    /// <summary>Sends a new picture of the player to the server; the callback gets its answer when it was taken.</summary>
    public void UploadHeadIcon(byte[] bytes, XCallbackFunc? cb)
    {
        GlobalManager.Log("bytes:" + bytes.Length);
        StartRoutine(IUploadPic(bytes, cb));
    }

    public void CancelHeadIcon(XCallbackFunc? cb) => Ask("LordAction.cancelAvatar", new(), data =>
    {
        UIMgr.instance.ShowMessage(Localization.Get("success"));
        cb?.Invoke(data);
    });

    public void CanUploadAvatar(XCallbackFunc? cb) =>
        Ask("LordAction.canUploadAvatar", new(), data => cb?.Invoke(data));

    /// <summary>Steps that fetch a player's picture as it is now and show it.</summary>
    public static IEnumerator GetPlayerHead(string uidk, PictureBox uiTexture) => FetchHead(uidk, $"{XUtil.GetUnixTimeStamp()}", head =>
    {
        if (head is null || !uiTexture.IsAlive())
            return;
        uiTexture.Texture = head;
        uiTexture.Part = new(0, 0, 1, 1);
    });

    /// <summary>Steps that fetch a version of a player's picture; the callback gets none when there is none.</summary>
    public static IEnumerator GetPlayerHead(string uidk, string ver, Action<Texture?> cb) => FetchHead(uidk, ver, cb);

    static IEnumerator FetchHead(string uidk, string version, Action<Texture?> take)
    {
        var file = ResourceManager.DownloadFile($"{ResourceManager.picUrl.Replace("{0}", Uri.EscapeDataString(uidk))}?n={version}");
        while (!file.isLoadOver)
            yield return null;
        take(file.state == IWaitForLoad.STATE.LOADED ? Texture.Decode(file.resourceDownUrl, file.bytes) : null);
    }

    IEnumerator IUploadPic(byte[] bytes, XCallbackFunc? cb)
    {
        UINetworkLoading.Show("");
        var upload = this.StartCoroutine<PostResult>(
            GlobalManager.http.UploadAsync("proxy.php?method=LordAction.uploadAvatar", "avatar", bytes));
        yield return upload.coroutine;
        UINetworkLoading.Hide("");
        if (upload.Value is not { error: HttpController.Ok } answer)
        {
            UIMgr.instance.ShowMessage("service_notice_1");
            yield break;
        }
        GlobalManager.Log("pic:" + answer.text);
        var reply = JsonTree.Parse(answer.text) ?? JsonTree.Empty;
        if (reply.GetString("msg") is "success" or "ok")
        {
            UIMgr.instance.ShowMessage(Localization.Get("msg_new_avator")); // sic
            cb?.Invoke(reply.GetTree("info"));
            yield break;
        }
        var places = reply.GetTree("info.replace");
        object?[] words = [.. Enumerable.Range(1, places.Count).Select(number => places.GetString($"{number}"))];
        UIMgr.instance.ShowMessage(Localization.Get(reply.GetString("msg"), words));
    }
}
