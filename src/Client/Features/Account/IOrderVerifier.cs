namespace Crownmere;

/// <summary>Keeps asking at an address until an order turns out to be paid. The purchases do.</summary>
public interface IOrderVerifier
{
    void RequestServerVerification(string c_order_id, string get_req);
}
