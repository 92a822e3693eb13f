/*
 * Shapes for callbacks, told apart by what they are handed.
 */
namespace Crownmere;

public delegate void CsCallbackFunc(XEvent e);

public delegate void StdCallbackFunc();

public delegate void XCallbackFunc(JsonTree ps);

public delegate void ObjCallbackFunc(GameObject ps);
