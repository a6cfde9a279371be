name: Icon
properties:
  _MainTex
  _Alpha
  _finalAlpha "1 0 0 0"
