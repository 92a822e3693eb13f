/*
 * Gives a reward for a linked phone to a player whose VIP level is high enough, and marks it as
 * had.
 */
namespace Crownmere.Server;

/// <summary>A present for special guests who have linked a phone to their account.</summary>
[Answers("UserAction")]
public sealed class PhoneGift(GameServer server) : ActionGroup(server)
{
    const string Phone = "binding_data.phonebind";
    const int Bound = 1, Had = 2;

    public JsonTree? getBindingPhoneReward(Player player, JsonTree request)
    {
        if (player.State.GetInt(Phone) != Bound)
            throw new Refusal(Refusal.BadRequest);
        if (player.State.GetInt("user_info.vip_lv") < Server.Tables["f_funtion_unlock_h5"].GetInt("VIP_BINDING.vip_level"))
            throw new Refusal("phone_gift_vip");
        // The mark goes from 1 to 2, so that a second request is refused by the first check.
        player.State.SetInt(Phone, Had);
        return JsonTree.Create("syncItem", player.Receive(Server.Tables["vip_binding_reward"].GetSubJsonTree("1")));
    }
}
