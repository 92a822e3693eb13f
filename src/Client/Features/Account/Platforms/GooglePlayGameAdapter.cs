namespace Crownmere;

/// <summary>Logs in with an account of Play Games.</summary>
public sealed class GooglePlayGameAdapter : SignInAdapter
{
    protected override SignInService Service { get; } =
        new("google-play", "XGameServiceFragment", "Id", OnlyWhenAsked: true, LeavesAtOnce: true);

    public void XPlayGameServiceSigninSuccessCallback(string account) => OnSignedIn(account);

    public void XPlayGameServiceSigninErrorCallback(string error) => Fail(error);

    public void XPlayGameServiceSignOutCallback(string answer) => OnSignedOut(answer);
}
